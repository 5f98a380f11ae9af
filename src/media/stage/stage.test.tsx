/*
 * Draws cards, props, characters, effects and whole sections into a real document, then checks
 * them by attribute, by what `seenOf` reports as visible, or by measured place and size. Most
 * tests pose a thing at a chosen time and compare it with known numbers or with a freshly made
 * twin, which shows up anything left over from an earlier pose. All share the `stage` variable,
 * and the palette, strokes and style are set again before each test. The timeline is also shared
 * by the window but is not reset, so a test that reads cues sets its own first.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { LETTER_STROKES } from '../../content/media/letter-strokes.ts';
import { CHARACTERS, type CharacterName } from '../../rules/media/characters.ts';
import { palette } from '../../rules/media/palette.ts';
import { newStage, seenOf } from '../../testing/media/stage.ts';
import { mount } from '../../testing/mount.tsx';
import { buildPicture } from './build-picture.ts';
import { letterCard, setStrokes } from './cards/letter-card.ts';
import { picture } from './cards/picture.ts';
import { wordCard } from './cards/word-card.ts';
import { type CharacterPose, makeCharacter } from './character/character.ts';
import { airPuffs, buzzLine, impactRings, motionLines, popLetters } from './effects.ts';
import { type Kit, makeKit } from './kit.ts';
import { bicycle } from './props/bicycle.ts';
import { door } from './props/house.ts';
import { bench, handFan, mat, pot } from './props/household.ts';
import { sun } from './props/outdoors.ts';
import { makeBackdrop } from './scenery/backdrop.ts';
import { chantSection } from './sections/chant-section.ts';
import { wordsSection } from './sections/words-section.ts';
import { C, el, place, set, setPalette, setStyle, UI } from './stage.ts';
import { around, cue, glide, setTimeline } from './timeline.ts';

let stage: SVGSVGElement;

// The font is loaded first because some tests measure laid-out text. The style outlives a test, so
// one that switches to 'line' would otherwise pass it on to the next.
beforeEach(async () => {
  await document.fonts.load('700 100px Andika');
  stage = newStage(mount(null));
  setPalette(palette);
  setStrokes(LETTER_STROKES);
  setStyle('soft');
});

const numberOf = (node: Element | null, name: string) => Number(node?.getAttribute(name));
/**
 * An element that lacks the attribute still adds a null, so the list also tells how many elements
 * matched.
 */
const valuesOf = (parent: Element, selector: string, name: string) =>
  [...parent.querySelectorAll(selector)].map(node => node.getAttribute(name));
/**
 * Each cue lasts one second: { ai: 2 } sounds from 2 to 3.
 */
const timelineOf = (times: Record<string, number>) => ({
  length: 60,
  cues: Object.entries(times).map(([name, at]) => ({ name, at, dur: 1 })),
});
/**
 * Builds on a stage of its own and returns a promise, so a build that fails shows up as a
 * rejection.
 */
const pictureOf = (build: (kit: Kit) => void, times = {}) =>
  buildPicture(newStage(mount(null)), { timeline: timelineOf(times), style: 'soft', build });

/** Where an element is drawn, in stage units. */
function boxOf(node: Element) {
  const { x, y, width, height } = node.getBoundingClientRect();
  const frame = stage.getBoundingClientRect();
  const k = 1280 / frame.width;
  // The drawing is taken to fill the width, with spare height shared above and below. In a frame
  // of 640 by 400, k is 2, the height is 800 units, and half of the extra 80 comes off the top.
  const [left, top] = [(x - frame.x) * k, (y - frame.y) * k - (frame.height * k - 720) / 2];
  return { left, width: width * k, middle: [left + (width * k) / 2, top + (height * k) / 2] };
}

it('cues are found by name, and a missing one is named', () => {
  setTimeline(timelineOf({ ai: 2 }));
  // The cue runs from 2 to 3 with both ends included. At 2.5 the progress is exactly 0.5, which is
  // no longer below the split, so the second value is given.
  expect([1.99, 2, 2.5, 3].map(t => glide(t, 'ai', 'e', 'ee'))).toEqual([null, 'e', 'ee', 'ee']);
  // The rise starts at 1.7 and the fall ends at 3.3, so 1.5 and 3.5 both give 0.
  expect([1.5, 2, 3, 3.5].map(t => around(t, 'ai'))).toEqual([0, 1, 1, 0]);
  expect(() => cue('oa')).toThrow('no cue named "oa"');
});

// `setPalette` merges into `C`, so the colours from the setup stay and the note adds no key.
it('a note in the palette is no colour', () => {
  setPalette({ _note: 'for the artists' });
  expect(C).toEqual(palette);
});

describe('a kit', () => {
  // The sections meet at 20.5 and cross-fade from 20.25 to 20.75, each at half strength in the
  // middle. The last column is the opacity of the stage's last child, already 0.5 at 29.6 in a kit
  // of 30 seconds.
  it.each([
    [0, '1', null, 0],
    [20.25, '1', null, 0],
    [20.5, '0.5', '0.5', 0],
    [20.75, null, '1', 0],
    [29.6, null, '1', 0.5],
  ])('at %d shows its sections at %s and %s, and draws no hidden one', (t, one, two, white) => {
    const kit = makeKit(stage, 30);
    // An entry stays null unless its section's draw function runs. That function reads the group's
    // opacity, so the kit must set the opacity before it calls it.
    const drawn: (string | null)[] = [null, null];
    const groups = (
      [
        [0, 20.5],
        [20.5, 30],
      ] as const
    ).map((span, index) =>
      kit.section('story', span, {}, group => () => {
        drawn[index] = group.getAttribute('opacity');
      }),
    );
    kit.render(t);
    expect(drawn).toEqual([one, two]);
    expect(groups.map(group => seenOf(group) !== '')).toEqual([one !== null, two !== null]);
    expect(numberOf(stage.lastElementChild, 'opacity')).toBeCloseTo(white);
  });

  // The builds are awaited one after another, so the last one proves that two failures do not
  // block what follows.
  it('fails for a missing picture, but the next picture is built', async () => {
    const missing = pictureOf(() => picture(stage, '/no-such-picture.svg'));
    await expect(missing).rejects.toThrow('picture not found: /no-such-picture.svg');
    await expect(pictureOf(() => picture(stage, 'ph-none'))).rejects.toThrow('not found: ph-none');
    await expect(pictureOf(() => picture(stage, '/icons/icon-192.png'))).resolves.toBeDefined();
  });

  // Both builds start together and use the same cue name with different times. The cue is read
  // only when a frame is drawn, after both are built, so each picture must bring back its own
  // timeline before it draws.
  it('keeps its own cues when another picture is built in the window', async () => {
    const seen: number[] = [];
    const build = (kit: Kit) =>
      kit.section('story', [0, 60], {}, () => () => seen.push(cue('go').at));
    const draws = await Promise.all([pictureOf(build, { go: 1 }), pictureOf(build, { go: 2 })]);
    for (const draw of draws) draw(0);
    expect(seen).toEqual([1, 2]);
  });
});

describe('a character', () => {
  // Sets many fields away from rest at once, so that a field which a later, shorter pose forgets
  // to reset shows up as a difference.
  const BUSY: CharacterPose = {
    ...{ x: 9, y: 9, k: 2, tilt: 5, squash: 1, lift: 4, walk: 1, shrug: 1, nod: 1, headX: 3 },
    ...{ headTilt: 9, look: 1, face: 'think', mouth: 'th', blink: 1, glasses: false },
    arms: { l: { to: 'nose', hand: 'point', behind: true }, r: { a: 90, hand: 'open' } },
  };

  it.each(['soft', 'line'])('keeps nothing of the pose before (%s)', style => {
    // This must come before the characters are made, as the style is read while building.
    setStyle(style);
    for (const name of Object.keys(CHARACTERS) as CharacterName[]) {
      const [fresh, used] = [makeCharacter(stage, name), makeCharacter(stage, name)];
      used.pose(BUSY);
      expect(seenOf(used.g)).not.toMatch(/NaN|undefined/);
      for (const each of [fresh, used]) each.pose({ x: 100, y: 600 });
      expect(seenOf(used.g)).toBe(seenOf(fresh.g));
    }
  });

  it('keeps her hand on a grip through a hop, and her shadow on the ground', () => {
    const ada = makeCharacter(stage, 'ada');
    const body = { x: 600, y: 610, k: 2.4, lift: 12, squash: -0.7, tilt: -4, walk: 1 };
    // `toGrip` needs the same body as the pose: it turns a stage point into an arm target for that
    // lift, squash and tilt. The fist may then be at most 3 units from (500, 380).
    ada.pose({ ...body, arms: { l: { to: ada.toGrip([500, 380], body) } } });
    const fist = [...ada.g.querySelectorAll('[data-arm="l"] [data-hand="fist"]')].at(-1)!;
    const [x, y] = boxOf(fist).middle;
    expect(Math.hypot(x! - 500, y! - 380)).toBeLessThan(3);
    // The first child is the shadow. Its middle stays at 610 + 3 × 2.4 = 617.2, although the body
    // is lifted by 12.
    expect(boxOf(ada.g.firstElementChild!).middle[1]).toBeCloseTo(610 + 3 * 2.4, 0);
  });

  // Plain objects inherit `toString`, so a bare lookup in a table would find something and not
  // fail.
  it('is unknown by another name', () => {
    expect(() => makeCharacter(stage, 'toString' as 'ada')).toThrow('unknown character toString');
  });
});

describe('props', () => {
  it('show their lines in the soft style too', () => {
    for (const make of [sun, door, bench, pot, handFan, mat, bicycle]) make(stage);
    const lines = [...stage.querySelectorAll('[fill="none"]')];
    // Without a minimum, the next check would also pass if no unfilled shape were found at all.
    expect(lines.length).toBeGreaterThan(20);
    expect(lines.filter(node => getComputedStyle(node).stroke === 'none')).toEqual([]);
  });

  it('come back to rest with an empty pose', () => {
    for (const make of [sun, door, pot, bicycle]) {
      const moves = { x: 3, k: 2, rot: 4, spin: 9, open: 1, knock: 1, steam: 0, roll: 9, flat: 1 };
      const [rest, moved] = [make(stage).pose({}), make(stage).pose(moves)];
      // `innerHTML` leaves out the attributes of the group itself, so moving or scaling the whole
      // prop is not enough: something inside it must change. Otherwise the return to rest would
      // prove nothing.
      expect(moved.g.innerHTML).not.toBe(rest.g.innerHTML);
      expect(seenOf(moved.pose({}).g)).toBe(seenOf(rest.g));
    }
  });

  it('the valve is where the bicycle stands, and an open door stays on its hinge', () => {
    // The valve lies 77 left of and 16 above the bicycle's own origin: 300 − 2 × 77 = 146 and 600
    // − 2 × 16 = 568.
    expect(bicycle(stage).pose({ x: 300, y: 600, k: 2 }).valve()).toEqual([146, 568]);
    const leaf = door(stage)
      .pose({ x: 300, y: 600, open: 1 })
      .g.querySelector(':scope > g > rect')!;
    // A leaf 132 wide and centred on 300 has its left edge at 234. Opening narrows it to a fifth,
    // 26.4, while that edge stays put.
    expect(boxOf(leaf)).toMatchObject({
      left: expect.closeTo(234, 0),
      width: expect.closeTo(132 / 5, 0),
    });
  });
});

it('two landscapes look the same, yet share no gradient', () => {
  const [one, two] = [0, 1].map(() =>
    seenOf(makeBackdrop(stage, { clouds: [[9, 9, 1]] }).pose(3).g),
  );
  const ids = valuesOf(stage, 'defs > *', 'id');
  expect(new Set(ids).size).toBe(ids.length);
  // The markup differs only in the gradient ids it refers to. With these removed, both landscapes
  // must match exactly.
  expect(one).not.toBe(two);
  expect(one!.replace(/#sc\d+/g, '')).toBe(two!.replace(/#sc\d+/g, ''));
});

const at = [100, 100] as const;
/**
 * Puffs start at 1, 1.1, 1.2 and 1.3, the end included. All four are alive at 1.35, and the last
 * is gone by 2.31, when its age is 1.01.
 */
const STREAM = { from: at, dir: at, t0: 1, t1: 1.3, every: 0.1, life: 1 };

it.each<[string, (group: Element) => void, string, (string | null)[]]>([
  ['puffs up to the last one', g => airPuffs(g, 1.35, STREAM), 'fill', Array(4).fill('#FFFFFF')],
  ['no puff after its life', g => airPuffs(g, 2.31, STREAM), 'r', []],
  ['no puffs from a stream that ends first', g => airPuffs(g, 1.1, { ...STREAM, t1: 0 }), 'r', []],
  ['no buzz while off', g => buzzLine(g, 0, { on: false, at }), 'd', []],
  [
    'a zigzag',
    g => buzzLine(g, 0, { on: true, at, zig: 2, angle: 90 }),
    'd',
    Array(2).fill('M100.0 60.0 L90.4 100.0 L100.0 140.0'),
  ],
  ['rings from a quarter', g => impactRings(g, 2, [{ at, when: 2 }]), 'r', ['17.5', '17.5']],
  ['no faint lines', g => motionLines(g, at, 0, 0.02), 'd', []],
  [
    'lines by their strength',
    g => motionLines(g, at, 0, 0.5, { n: 2 }),
    'd',
    ['M100 92 L117 92', 'M100 108 L117 108'],
  ],
  [
    'a letter at full size',
    g => popLetters(g, 0.35, [{ at, when: 0 }], 'a'),
    'transform',
    ['translate(100 100)'],
  ],
])('an effect empties its group and draws %s', (_, draw, attribute, values) => {
  const group = el(stage, 'g');
  // A leftover from an earlier frame. If an effect kept it, its missing attribute would add a null
  // to the values, even where an empty list is expected.
  el(group, 'circle');
  draw(group);
  expect(valuesOf(group, '*', attribute)).toEqual(values);
});

// The group is drawn at 1.15, disturbed, and drawn at 1.15 again. Whatever an effect remembers
// about its group must not survive a change in the number or kind of children.
it.each<[string, (group: Element) => void]>([
  ['more puffs', g => airPuffs(g, 1.35, STREAM)],
  ['fewer puffs', g => airPuffs(g, 1, STREAM)],
  ['another effect', g => motionLines(g, at, 0)],
  ['something drawn on top', g => el(g, 'rect')],
])('puffs after %s are those of a new group', (_, drawBetween) => {
  const [used, fresh] = [el(stage, 'g'), el(stage, 'g')];
  airPuffs(used, 1.15, STREAM);
  drawBetween(used);
  for (const group of [used, fresh]) airPuffs(group, 1.15, STREAM);
  // At 1.15 only the puffs of 1 and 1.1 have started.
  expect(fresh.childElementCount).toBe(2);
  expect(seenOf(used)).toBe(seenOf(fresh));
});

it('an element goes back to its place after its transform was set directly', () => {
  const group = el(stage, 'g');
  place(group, 10, 20);
  // `set` drops the remembered placement when it writes a transform. Without that, the second
  // `place` would find its numbers unchanged, return early and leave the rotation.
  set(group, 'transform', 'rotate(5)');
  place(group, 10, 20);
  expect(group.getAttribute('transform')).toBe('translate(10 20)');
});

describe('a letter card', () => {
  it('writes stroke after stroke with the pen at the tip, and then marks the sounds', () => {
    const card = letterCard(stage, {
      units: [
        { letters: 'sh', kind: 'C' },
        { letters: 'i', kind: 'V' },
      ],
    });
    const pen = card.g.querySelector(`[fill="${UI.pen}"]`)!;
    const dot = card.g.querySelector(`[fill="${UI.vowel}"]`);
    const inks = [...card.g.querySelectorAll(`[stroke="${UI.text}"]`)];
    // Each stroke becomes one sign: '.' is not visible, '/' is partly written, and '#' is
    // complete, with no dash offset left.
    const stateAt = (t: number) => {
      card.pose(t, { start: 2, dur: 2 });
      const strokes = inks.map(ink =>
        !seenOf(ink) ? '.' : numberOf(ink, 'stroke-dashoffset') ? '/' : '#',
      );
      return [strokes.join(''), seenOf(pen) !== '', Math.round(numberOf(dot, 'r'))];
    };
    // Writing runs from 2 to 4. Half way, the s is done and the h is under way; at 4 the pen is
    // gone, and the vowel's dot grows only afterwards, to 22 at 5.
    expect([2, 3, 4, 5].map(stateAt)).toEqual([
      ['....', false, 0],
      ['#/..', true, 0],
      ['####', false, 0],
      ['####', false, 22],
    ]);
    // Half way the pen is on the stem of the h, 42 + 6 units along a line of 128.
    stateAt(3);
    expect(boxOf(pen).middle[0]).toBeCloseTo(640 + (48 - 64) * 3.6, 0);
    expect(card.g.querySelectorAll(`[fill="${UI.digraph}"]`)).toHaveLength(1);
  });

  it('draws nothing when it lacks a letter', () => {
    const units = [{ letters: 'aọ', kind: 'V' }];
    expect(() => letterCard(stage, { units })).toThrow('no strokes for letter ọ');
    // The a does have strokes, so an empty stage shows that all letters are looked up before
    // anything is added.
    expect(stage.children).toHaveLength(0);
  });
});

it('a word card fits a long word, lights it sound by sound and unveils its picture', () => {
  const card = wordCard(stage, { units: ['sh', 'r', 'i', 'm', 'p', 's'], kinds: 'CCVCCC' });
  const pose = { at: [1, 2, 3, 4, 5, 6], blend: 7 };
  const veil = [...card.g.querySelectorAll('rect[fill="#FFFFFF"]')].at(-1)!;
  card.pose(2.5, pose);
  const fills = valuesOf(card.g, 'text', 'fill');
  // At 2.5 the sounds of 1 and 2 have come, so sh and r share the lit colour and the other four do
  // not.
  expect(fills.map(fill => fill === fills[0])).toEqual([true, true, false, false, false, false]);
  expect(numberOf(veil, 'opacity')).toBe(0.6);
  // Six sounds give five circles, as the digraph sh has none.
  expect(card.g.querySelectorAll('circle')).toHaveLength(5);

  card.pose(8, pose);
  expect(numberOf(veil, 'opacity')).toBe(0);
  // The last child is 600 wide and centred on 640, so it runs from 340 to 940.
  expect(boxOf(card.g.lastElementChild!)).toMatchObject({
    left: expect.closeTo(640 - 300, 0),
    width: expect.closeTo(560 + 40, 0),
  });
});

it('the second word takes over from the first', () => {
  setTimeline(timelineOf({ a: 40, w1: 41, b: 44.6, w2: 46 }));
  const kit = makeKit(stage, 60);
  // The unit doubles as the name of its cue, so `at` holds a cue name here, not a time.
  const word = (unit: string, blend: string) => ({ units: [unit], kinds: 'V', at: [unit], blend });
  wordsSection(kit, [0, 60], { words: [word('a', 'w1'), word('b', 'w2')] });
  const lettersAt = (t: number) => {
    kit.render(t);
    return [...seenOf(stage).matchAll(/<text[^>]*>(\w)/g)].map(([, letter]) => letter).join('');
  };
  // The change is over before b sounds at 44.6: both words show at 44.1, and only the second at
  // 44.3.
  expect([43.7, 43.99, 44.1, 44.3].map(lettersAt)).toEqual(['a', 'a', 'ab', 'b']);
});

it('a chant takes its spots in turn and shrinks a long line to fit', () => {
  setTimeline(timelineOf({ c1: 1, c2: 3, c3: 5 }));
  const kit = makeKit(stage, 60);
  const line = [
    { text: 'a', cue: 'c1' },
    { text: 'many words '.repeat(6).trim(), cue: 'c3' },
  ];
  const spots = [
    [100, 50],
    [200, 50],
  ] as const;
  chantSection(kit, [0, 60], { hits: ['c1', 'c2', 'c3'], letter: 'a', spots, lines: [line] });
  kit.render(3.5);
  // At 3.5 the cue c3 has not come, so the second part of the line is still faint.
  expect(valuesOf(stage, 'tspan', 'fill')).toEqual([UI.text, UI.faint]);
  kit.render(5.5);
  const [popped, lit] = stage.querySelectorAll('text');
  // There are two spots for three hits, so the third goes back to the first spot.
  expect(popped!.getAttribute('transform')).toBe('translate(100 50) rotate(8)');
  expect(Math.abs(lit!.getComputedTextLength() - 940)).toBeLessThan(20);
});
