/*
 * Checks each story sound's timing table, its sections and its drawing, and for sounds with a full
 * clip also the teaching half that follows the story. The timing checks read plain data, and the
 * section check records spans without drawing. The drawing checks build a real stage and compare
 * what it shows at the same moments, going forwards and then backwards.
 */
import { describe, expect, it } from 'vitest';
import { phonemeOf } from '../../rules/course/words/phonemes.ts';
import { type CueTiming, STORY_SOUNDS } from '../../rules/media/sound-stories/cue-timing.ts';
import { buildFullClip, FULL_CLIPS, newStage, seenOf } from '../../testing/media/stage.ts';
import { mount } from '../../testing/mount.tsx';
import type { Draw, Kit, Span } from '../stage/kit.ts';
import { buildStory } from './build-story.ts';
import { loadStory } from './registry.ts';

/** How many recordings each story has: spoken lines, and effects. */
// biome-ignore format: a table.
const CLIPS: Record<string, [say: number, sfx: number]> = {
  s: [11, 9], a: [7, 7], t: [7, 9], i: [10, 0], p: [9, 1], n: [10, 3], c_k: [9, 5], e: [10, 2],
  h: [8, 0], r: [8, 2], m: [9, 3], d: [10, 0], g: [9, 2], o: [10, 6], u: [9, 1], l: [8, 0],
  f: [8, 1], b: [8, 0], ai: [7, 0], j: [7, 1], oa: [8, 2], ee: [7, 2], or: [8, 6],
};

/** Their lines are short exclamations and questions, timed as they are spoken. */
const QUICKLY_SPOKEN = ['s', 't', 'p', 'n', 'r', 'o', 'u', 'oa', 'or'];

const FILLERS = ['now', 'you', 'your', 'a', 'the', 'at', 'on', 'them', 'with', 'and', 'say'];

it('every story sound has a scene, and no other sound has', () => {
  // Only the keys of the glob are used, so no scene is loaded here: './s/scene.ts' splits into
  // '.', 's' and 'scene.ts', and the folder name is the sound.
  const drawn = Object.keys(import.meta.glob('./*/scene.ts')).map(file => file.split('/')[1]);
  expect([...drawn].sort()).toEqual([...STORY_SOUNDS].sort());
});

describe.each(STORY_SOUNDS)('the story of %s', sound => {
  it('has its cues in order, named once, and all within its length', async () => {
    const { id, length, cues } = (await loadStory(sound)).timing;
    expect(id).toBe(sound);
    // The sort is stable, so cues that start together pass in either order, as a tap's sound and
    // its effect do.
    expect(cues).toEqual([...cues].sort((a, b) => a.at - b.at));
    expect(new Set(cues.map(cue => cue.name)).size).toBe(cues.length);
    expect(cues.filter(({ name }) => !/^[a-z0-9]+$/.test(name))).toEqual([]);
    expect(cues.filter(({ at, dur }) => at <= 0 || dur <= 0 || at + dur > length)).toEqual([]);
    const count = (kind: string) => cues.filter(cue => cue.kind === kind).length;
    expect([count('say'), count('sfx')]).toEqual(CLIPS[sound]);
    const said = cues.flatMap(cue => (cue.kind === 'sound' ? cue.sound : []));
    // This also fails when a story has no sound cue at all, since the list would then be empty.
    expect([...new Set(said)]).toEqual([sound]);
  });

  if (!QUICKLY_SPOKEN.includes(sound)) {
    it('has lines that can be said in their time, at three words a second', async () => {
      const { cues } = (await loadStory(sound)).timing;
      // The allowance is rounded up: a line of 1.5 seconds may have 5 words, because 4.5 becomes
      // 5.
      const rushed = cues.filter(
        cue => cue.kind === 'say' && cue.text.split(' ').length > Math.ceil(3 * cue.dur),
      );
      expect(rushed).toEqual([]);
    });
  }

  it('fills its time with sections, back to back', async () => {
    const { timing, scene } = await loadStory(sound);
    const spans: Span[] = [];
    const section: Kit['section'] = (_, span) => {
      spans.push(span);
      return null!;
    };
    scene.storyScene({ length: timing.length, section, render() {} });
    // Each start has to equal the end before it. Spans of 0 to 20.7, 20.7 to 26.4 and 26.4 to 30
    // give 0, 20.7, 26.4, 30 on both sides; a gap or an overlap makes the lists differ.
    expect([...spans.map(([from]) => from), timing.length]).toEqual([
      0,
      ...spans.map(([, to]) => to),
    ]);
  });

  it('draws every moment from the time alone', async () => {
    const story = await loadStory(sound);
    const stage = newStage(mount(null));
    const draw = await buildStory(stage, story);
    expectSameEitherWay(stage, draw, momentsOf(story.timing));
  });

  const loadClip = FULL_CLIPS.get(sound);
  // Sounds without a full clip get no tests from this block, rather than failing ones.
  if (loadClip) {
    it('asks for the action that the cards and lessons teach', async () => {
      const { CUES } = await loadClip();
      const asked = CUES.flatMap(([name, , cue]) =>
        name === 'nowyou' && cue && 'say' in cue ? cue.say : [],
      );
      const words =
        asked
          .join(' ')
          .toLowerCase()
          .match(/[a-z]+/g) ?? [];
      const told = words.filter(word => !FILLERS.includes(word));
      // Without this check an empty list would pass the comparison below, as 0 is at least half of
      // 0.
      expect(told).not.toEqual([]);
      const taught = phonemeOf(sound)!.action_cue.toLowerCase();
      // A match inside a longer word counts, so "tap" is found in "tapping".
      const shared = told.filter(word => taught.includes(word));
      expect(shared.length, `${told} in “${taught}”`).toBeGreaterThanOrEqual(told.length / 2);
    });

    it('goes on into a teaching half in its full clip', async () => {
      const [{ timing }, clip] = await Promise.all([loadStory(sound), loadClip()]);
      const cues = clip.CUES.map(([name, at]) => [name, at] as const);
      expect(clip.STORY_END).toBe(timing.length);
      expect(cues.slice(0, timing.cues.length)).toEqual(timing.cues.map(cue => [cue.name, cue.at]));
      expect(cues).toEqual([...cues].sort((a, b) => a[1] - b[1]));
      expect(new Map(cues).size).toBe(cues.length);
      // A precision of 0 accepts a difference under 0.5 seconds, so the cue may come anywhere near
      // a quarter second after the story.
      expect(cues[timing.cues.length]).toEqual(['nowyou', expect.closeTo(timing.length + 0.25, 0)]);
      expect([clip.SHEET.length, clip.BEDS.length]).toEqual([12, 2]);

      const stage = newStage(mount(null));
      const draw = await buildFullClip(stage, clip);
      const sections = [...stage.querySelectorAll<SVGElement>('[data-section]')];
      const steps = ['action', 'letter', 'words', 'chant'];
      expect(sections.map(g => g.dataset.section).filter(name => steps.includes(name!))).toEqual(
        steps,
      );
      const teaching = cues.slice(timing.cues.length).map(([, at]) => at + 0.1);
      expectSameEitherWay(stage, draw, [...teaching, clip.LENGTH]);
      // The comparison above finishes on its earliest moment, so the end has to be drawn again
      // before the chant is looked at.
      draw(clip.LENGTH);
      expect(stage.querySelector('[data-section="chant"]')?.getAttribute('opacity')).toBe('1');
    });
  }
});

/** Twice a second, and just after every cue, when the short things happen. */
function momentsOf({ length, cues }: CueTiming): number[] {
  // A length of 29.4 gives 59 steps, from 0 to 29; the exact end is added below.
  const even = Array.from({ length: Math.ceil(2 * length) }, (_, index) => index / 2);
  return [...even, ...cues.map(cue => cue.at + 0.04), length].sort((a, b) => a - b);
}

function expectSameEitherWay(stage: SVGSVGElement, draw: Draw, moments: readonly number[]): void {
  const seenAt = (t: number) => {
    draw(t);
    return seenOf(stage);
  };
  // The map is filled in ascending time, and moments that coincide share one entry.
  const forwards = new Map(moments.map(t => [t, seenAt(t)]));
  for (const [t, seen] of forwards) {
    // Catches broken numbers in the markup, and negative sizes, which SVG does not allow.
    expect(
      seen.match(/<[^<]*(NaN|undefined|Infinity|(r|rx|ry|width|height)="-).*/)?.[0],
      `at ${t}`,
    ).toBeUndefined();
  }
  // A drawing that carries something over from the frame before would differ here, because each
  // moment is now reached from the later side.
  for (const t of [...moments].reverse())
    expect(seenAt(t), `going back to ${t}`).toBe(forwards.get(t));
}
