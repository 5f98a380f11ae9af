/*
 * Builds a second table of scenes in which things are planted and grow. What goes into the ground
 * is often the same drawing as what hangs on the tree, at another scale, so the two stay alike.
 * Seeds with letters are set out in a row with a step of 118, which the cast's scale multiplies:
 * four seeds from x 440 at scale 1.2 end at 440 + 3 × 118 × 1.2 = 864.8. Whatever grows over such
 * a row is listed before it, so that the seeds and their heaps stay in front and the thing seems
 * to rise from behind them.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { goat } from '../../kit/animals/goat.ts';
import { ant } from '../../kit/animals/small-animals.ts';
import { bone, box, fluff, join, oval } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { lighter } from '../../kit/paint.ts';
import {
  arrange,
  groundShadow,
  mark,
  mirrored,
  motif,
  put,
  scatter,
  shape,
  solid,
  tint,
  within,
} from '../../kit/pen.ts';
import { crowd } from '../../kit/people/crowd.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { closedBook, openBook } from '../../kit/things/books.ts';
import { basket } from '../../kit/things/containers.ts';
import { corn, yam } from '../../kit/things/food.ts';
import { stool } from '../../kit/things/furniture.ts';
import { drum } from '../../kit/things/instruments.ts';
import { JAM, pot } from '../../kit/things/kitchen.ts';
import { lettering } from '../../kit/things/lettering.ts';
import { mound } from '../../kit/things/outdoors.ts';
import { hairyCoconut, plantingHole, sowing } from '../../kit/things/planting.ts';
import { cornPlant, palm, tree } from '../../kit/things/plants.ts';
import { noise, thought } from '../../kit/things/signs.ts';
import { lamp, stick } from '../../kit/things/tools.ts';

/**
 * The stem starts at the origin, so a turn swings the leaf around the point where it is fixed. The
 * upper edge is a single curve out to x 128; the lower edge zigzags back, with tips at y 16, 14,
 * 10 and 8 that get shorter towards the stem.
 */
const FROND = shape('leaf', 'M0 0Q50-52 128 8L106 0L104 16L86-4L80 14L64-8L56 10L42-8L32 8L22-4Z');
/**
 * The dark frame is 340 by 540 and the opening 300 by 520, both ending at y 0, which leaves a
 * border of 20 at the sides and top and none at the threshold. The grass reaches 10 past the
 * opening at both sides and below, so no strip of sky is left there; it counts on `inside` to hold
 * it to the opening. Three fronds are placed on the right, and `mirrored` hangs the same three on
 * the left. With its foot at y 610, the door's top is at 70.
 */
const FESTIVE_DOOR = [
  shape('wood-dark', box(-170, -540, 340, 540, 2)),
  shape('sky', box(-150, -520, 300, 520, 0), {
    inside: tint('grass', box(-160, -130, 320, 140, 0), 0.7),
  }),
  mirrored(
    arrange([
      [150, -530, 1.1, FROND, { rot: -10 }],
      [160, -530, 1.2, FROND, { rot: 60 }],
      [156, -540, 1.1, FROND, { flip: true, rot: -6 }],
    ]),
  ),
];
/**
 * The heap is built from the back: two closed books and the open one, high up, then four more
 * about 30 to 50 lower that cover the feet of the first. The pairs lean away from the middle, by
 * 22 to 24 degrees at the sides and 8 in the centre, so the heap fans out. Positions belong to the
 * basket's own space, because the books are put `within` it, and the scene's scale of 3.7 enlarges
 * both together.
 */
const BOOKS = arrange([
  [-48, -92, 0.62, closedBook('teal'), { rot: -22 }],
  [46, -92, 0.62, closedBook('purple'), { rot: 22 }],
  [0, -112, 0.55, openBook()],
  [-52, -60, 0.6, closedBook('yellow'), { rot: -24 }],
  [52, -60, 0.6, closedBook('pink'), { rot: 24 }],
  [-20, -58, 0.66, closedBook('blue'), { rot: -8 }],
  [22, -58, 0.66, closedBook('leaf'), { rot: 8 }],
]);
/**
 * Both children read in the same pose, so only the child and the colour of the book vary. The gaze
 * of [1, 1] points ahead and down, to the book at [62, 50]. The far hand, at [60, 88], is almost
 * straight below the book's middle and seems to carry it. The hands are not worked out from the
 * book, so a change to its place or scale needs new hand positions too.
 */
const reading = (who: 'obi' | 'ada', paint: Colour) =>
  person(who, 'stand', {
    face: 'glad',
    gaze: [1, 1],
    hugs: put(openBook(paint), { at: [62, 50], k: 0.8 }),
    near: { to: [2, 80], hand: 'rest', way: 100 },
    far: { to: [60, 88], hand: 'rest', way: 96 },
  });

/**
 * The places are written as in an SVG path, where a minus sign also separates numbers: `-20-262`
 * is x -20, y -262. That makes three nuts, the middle one 30 lower than the others. The scale of
 * 0.5 is applied to the nut before it is scattered, so it shrinks the nut without moving the
 * places.
 */
const NUT_TREE = [palm(), scatter(put(hairyCoconut(), { k: 0.5 }), '-20-262 40-262 10-232')];
/**
 * One cob is made here and reused five times on each stalk. There the cobs climb from y -40 in
 * steps of 54 to -256, below the stalk's top at -300, and change sides with `i % 2`: cobs 0, 2 and
 * 4 on the right, 1 and 3 on the left. Two stalks give the ten cobs that the caption promises, so
 * the count of five cannot change alone.
 */
const GREEN_COB = corn(lighter('green', 0.45));
/** Five cobs on a stalk 330 high. */
const LADEN_STALK = [
  mark('M0-300L0-340M0-306L-16-334M0-306L16-334', 3, 'thatch'),
  shape('leaf', bone([0, 0], [0, -300], 7, 4)),
  times(5, i =>
    put(GREEN_COB, { at: [i % 2 ? -8 : 8, -40 - i * 54], rot: i % 2 ? -52 : 52, k: 0.8 }),
  ),
];
/** About its middle. */
const JAM_BUN = [
  shape('cake', 'M-48 16C-58-50 58-50 48 16Q44 30 0 30Q-44 30-48 16Z', {
    shade: 5,
    inside: motif('gold', 'M-56 8Q0 22 56 8L56 40L-56 40Z'),
  }),
  solid('M-24-26Q0-44 26-26Q32-14 18-14C20 6 6 6 6-10Q-6-4-12-14Q-30-12-24-26Z', JAM),
];
/**
 * The bun is drawn about its middle, so the four places are the centres of the buns: two at the
 * sides, one above and one below. The tree's origin is at its foot, far below them. In Obi's
 * thought the tree is therefore scaled by 0.44 and moved down by 74, which brings the buns to
 * between y -286 × 0.44 + 74 = -52 and -208 × 0.44 + 74 = -18, near the middle of the bubble.
 * Without that shift they would sit much too high.
 */
const BUN_TREE = [tree(false), scatter(put(JAM_BUN, { k: 0.8 }), '-80-240 0-286 80-240 0-208')];

/** One sound on a seed. */
const soundSeed = (sound: string) => [
  shape('cream', oval(0, 0, sound.length > 1 ? 60 : 44, 52)),
  put(lettering(sound), { at: [0, -4] }),
];
/** In reading order from (0, 0), each on its heap of soil. */
const planted = (...sounds: string[]) =>
  sounds.map((sound, i) =>
    put([put(mound(), { at: [0, 72], k: 0.62 }), soundSeed(sound)], { at: [i * 118, 0] }),
  );

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sc12-welcome': {
    says: 'Obi leads Papa and Grandma through a door hung with palm leaves.',
    place: 'hall',
    cast: [
      [240, 610, 1, FESTIVE_DOOR],
      [210, 630, 1.15, person('grandma', 'walk', { face: 'happy' })],
      [490, 684, 1.2, person('papa', 'walk', { face: 'glad', far: gripAt(110, -210) })],
      [740, 690, 1.4, person('obi', 'walk', { face: 'glad', near: gripAt(-70, -176), far: [70, 110, 'open'] })],
    ],
  },
  'ph-sc12-festival': {
    says: 'Ada and Obi read one book and think of a drum, a lamp and a yam.',
    place: 'hall',
    cast: [
      [620, 200, 1, [shape('white', join(fluff(0, 0, 290, 140, 15, 0.08), oval(-190, 160, 18), oval(-220, 200, 11))), arrange([[-160, 80, 1.05, drum()], [-10, 90, 1, lamp()], [160, 0, 1.05, yam(), { rot: -40 }]])]],
      [210, 700, 1.55, person('ada', 'floor', { face: 'glad', gaze: [1, 1], far: gripAt(50, -70) })],
      [540, 700, 1.55, person('obi', 'floor', { face: 'glad', gaze: [1, 1], far: gripAt(50, -70) }), LEFT],
      [375, 580, 1.55, openBook()],
    ],
  },
  'ph-sc12-books': {
    says: 'A big harvest basket is heaped with little books.',
    place: 'farm',
    cast: [[480, 670, 3.7, [groundShadow(0, 80), within(basket(), BOOKS)]]],
  },
  'ph-sc12-show': {
    says: 'Two children read from little books to a mother who claps.',
    place: 'hall',
    cast: [
      [110, 690, 1.55, reading('ada', 'teal')],
      [400, 690, 1.55, reading('obi', 'red')],
      [810, 690, 1.35, [put(stool(), { k: 1.6 }), person('mama', 'sit', { face: 'happy', arms: 'clap' })], LEFT],
      [480, 742, 0.8, crowd(11)],
    ],
  },

  'sc-f1-l12-p1': {
    says: 'Obi licks his lips at a tree full of jam buns.',
    place: 'day',
    cast: [[620, 680, 1.85, BUN_TREE], [200, 696, 1.5, person('obi', 'clap', { face: 'licking', tilt: -12, gaze: [1, -1] })]],
  },
  'sc-f1-l12-p3': {
    says: 'Obi plants a nut beside a tree full of nuts.',
    place: 'day',
    cast: [[730, 660, 1.55, NUT_TREE], [170, 680, 1.8, sowing('obi', put(hairyCoconut(), { at: [20, 34], k: 0.65 }))]],
  },
  'sc-f1-l12-p4': {
    says: 'Obi cheers at ten green cobs on two stalks.',
    place: 'farm',
    cast: [
      [500, 680, 1.6, LADEN_STALK], [790, 680, 1.6, LADEN_STALK],
      [190, 690, 1.6, person('obi', 'cheer', { face: 'glad', gaze: [1, -0.3] })],
    ],
  },
  'sc-f1-l12-p5': {
    says: 'Obi plants a jam bun and thinks of a bun tree.',
    place: 'day',
    cast: [
      [230, 680, 2, sowing('obi', put(JAM_BUN, { at: [26, 30], k: 0.85 }), { face: 'glad' })],
      [720, 200, 1.9, thought(put(BUN_TREE, { at: [0, 74], k: 0.44 }))],
    ],
  },
  'sc-f1-l12-p6': {
    says: 'Obi sits in the rain and watches the heap of soil.',
    place: 'rain', closeUp: [400, 330, 1.7],
    cast: [
      [680, 670, 1.5, mound()],
      [320, 684, 2, [stool(), person('obi', 'sit', { arms: 'think', face: 'worried', lean: 10, gaze: [1, 1] })]],
    ],
  },
  'sc-f1-l12-p7': {
    says: 'Ants swarm out of the heap, and Obi starts back.',
    place: 'under-tree',
    cast: [
      [680, 620, 2.1, [mound(), solid(oval(0, -48, 20, 7))]],
      [680, 500, 1.05, ant(), LEFT], [530, 570, 0.95, ant(), { flip: true, rot: 30 }], [840, 570, 0.95, ant(), { rot: 30 }], [450, 696, 1, ant(), LEFT], [650, 704, 1, ant(), LEFT], [850, 704, 1, ant()],
      [220, 684, 1.6, person('obi', 'recoil', { face: 'surprised', gaze: [1, 0.8] })],
    ],
  },

  'sc-f2-l12-p1': {
    says: 'Ada plants seeds that have letters on them.',
    place: 'farm',
    cast: [
      [200, 680, 1.9, sowing('ada', put(soundSeed('s'), { at: [24, 30], k: 0.62 }), { face: 'glad' })],
      [700, 470, 1.2, planted('a', 't')],
    ],
  },
  'sc-f2-l12-p3': {
    says: 'Corn pops up over the seeds c, or, n.',
    place: 'farm',
    cast: [
      [640, 560, 1.95, [cornPlant(), put(corn(), { at: [4, -88], rot: 28 })]],
      [480, 600, 1.35, planted('c', 'or', 'n')],
      [190, 690, 1.7, person('ada', 'cheer', { face: 'glad', gaze: [1, -0.3] })],
    ],
  },
  'sc-f2-l12-p4': {
    says: 'Ada digs up a pot behind the seeds p, o, t.',
    place: 'farm',
    cast: [
      [640, 500, 1.7, [plantingHole(), put(within(pot(null)), { at: [0, 4], rot: 10 })]],
      [490, 610, 1.3, planted('p', 'o', 't')],
      [190, 690, 1.7, person('ada', 'stand', { face: 'glad', gaze: [1, 0.3], far: gripAt(80, -160), holdsFar: [shape('wood', join(bone([0, -30], [0, 100], 4.5), bone([-14, -32], [14, -32], 5))), shape('metal', 'M-26 90L26 90Q30 140 0 158Q-30 140-26 90Z')] })],
    ],
  },
  'sc-f2-l12-p5': {
    says: 'Ada beats the drum that has come up over the seeds d, r, u, m.',
    place: 'farm',
    cast: [
      [560, 550, 1.8, drum()], [700, 290, 1.6, noise()],
      [440, 620, 1.2, planted('d', 'r', 'u', 'm')],
      [210, 680, 1.7, person('ada', 'wave', { face: 'happy', far: { at: [108, -226], hand: 'fist' }, holdsFar: put([stick(), shape('red', oval(0, -76, 10))], { rot: 84, k: 0.9 }) })],
    ],
  },
  'sc-f2-l12-p6': {
    says: 'A goat springs up over the seeds g, oa, t; Ada covers her mouth.',
    place: 'farm',
    cast: [
      [680, 480, 1.5, goat('run', { shadow: false, mouth: 'open', tilt: 16 }), { flip: true, rot: -20 }],
      [480, 610, 1.35, planted('g', 'oa', 't')],
      [190, 690, 1.7, person('ada', 'coverMouth', { face: 'surprised', gaze: [1, -0.3] })],
    ],
  },
  'sc-f2-l12-p7': {
    says: 'The goat eats the corn off its stalk, and Ada holds her head.',
    place: 'farm', closeUp: [600, 400, 1.5],
    cast: [
      [860, 660, 1.8, cornPlant(), { rot: 6 }],
      [470, 684, 1.65, goat('stand', { eyes: 'happy', inMouth: put(corn(), { at: [-12, 0], rot: 100 }) })],
      [150, 690, 1.55, person('ada', 'stand', { face: 'worried', gaze: [1, 0], near: { toFace: [-62, 30], hand: 'open', way: 170, upper: -70 }, far: { toFace: [66, 30], hand: 'open', way: 190, upper: 70 } })],
    ],
  },
};
