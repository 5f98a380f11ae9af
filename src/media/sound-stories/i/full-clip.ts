/*
 * Joins the whole clip for the sound i: the story, then an action to copy, the letter, two words
 * and a chant. The cue list gives the sounds their times, and the sections look those times up by
 * name, so a renamed cue must change in both places. Section bounds are fixed seconds of the clip,
 * and moving a cue does not move them. The finger pose and its dot come from the same helpers as
 * in the story.
 */
import { mixPose, REST } from '../../../rules/media/rig/arms.ts';
import {
  CHANT_HITS,
  chantLines,
  type MusicBed,
  type SceneCue,
  shiftedCues,
  storyCues,
} from '../../../rules/media/sound-stories/full-clip.ts';
import { bump, ramp } from '../../../rules/media/timing.ts';
import { impactRings } from '../../stage/effects.ts';
import type { Kit } from '../../stage/kit.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { el } from '../../stage/stage.ts';
import { around, cue, during } from '../../stage/timeline.ts';
import { fingerDot, fingerUp } from './marks.ts';
import { board } from './props.ts';
import { storyScene } from './scene.ts';
import timing from './timing.ts';

/**
 * Spoken at c4 and c9 and also handed to the chant's lines, so voice and lines cannot drift apart.
 */
const PHRASE = 'one finger up,';
const SAID = ['i2', 'i2b'];

export const STORY_END = timing.length;
export const LENGTH = 58.1;
export const SHEET = [2, 7, 9.2, 11.2, 14, 16.4, 20.8, 23.4, 25.8, 33.45, 41.1, 51.95];

/**
 * The second bed starts at 47.6, 0.3 s before the first one ends, and runs to 58.1, which is
 * LENGTH.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 47.9, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 47.6, from: 8, dur: 10.5, gain: 0.22 },
];

/**
 * In the story timing the two sounds last 0.067 s; here they get 0.7 s. The first then ends at
 * 21.3, before the next line at 21.8. Later times are written 16.1 s early: 'nowyou' at 13.9 comes
 * at 30.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, { i1: { dur: 0.7 }, i1b: { dur: 0.7 } }),
  ...shiftedCues(16.1, [
    ['nowyou', 13.9, { say: 'Now you! Hold up one finger, and say' }],
    ['i2', 17.3, { sound: 'i' }],
    ['i2b', 17.9, { sound: 'i' }],
    ['letter', 19.2, { say: 'This is the letter. Watch the pen.' }],
    ['i3', 22.1, { sound: 'i' }],
    ['w1f', 23.8, { clip: 'phonemes/f' }],
    ['w1i', 24.6, { clip: 'phonemes/i' }],
    ['w1sh', 25.4, { clip: 'phonemes/sh' }],
    ['w1', 26.2, { say: 'fish' }],
    ['w2d', 28, { clip: 'phonemes/d' }],
    ['w2i', 28.8, { clip: 'phonemes/i' }],
    ['w2sh', 29.6, { clip: 'phonemes/sh' }],
    ['w2', 30.4, { say: 'dish' }],
    ['c1', 32.3, { sound: 'i' }],
    ['c2', 33.05, { sound: 'i' }],
    ['c3', 33.8, { sound: 'i' }],
    ['c4', 34.5, { say: PHRASE }],
    ['c5', 35.8, { sound: 'i' }],
    ['c6', 37, { sound: 'i' }],
    ['c7', 37.75, { sound: 'i' }],
    ['c8', 38.5, { sound: 'i' }],
    ['c9', 39.2, { say: PHRASE }],
    ['c10', 40.5, { sound: 'i' }],
  ]),
];

export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 35], {
    who: 'chika',
    pose(t) {
      const prompt = cue('nowyou').at;
      return {
        mouth: SAID.some(name => during(t, name, 0.05)) ? 'e' : null,
        nod: 0.25 * Math.max(...SAID.map(name => bump(t, cue(name).at, 0.25))),
        arms: { r: mixPose(REST, fingerUp(), ramp(t, prompt + 0.5, prompt + 1.3)) },
      };
    },
    marks(t, group, chika) {
      const prompt = cue('nowyou').at;
      const [x, y] = chika.handAt('r');
      const hits = SAID.map(name => ({ at: [x, y - 10] as const, when: cue(name).at }));
      impactRings(group, t, hits, { size: 60 });
      // The dot starts to grow at 31.3, the moment the arm has finished rising, so it does not
      // travel up with the hand.
      fingerDot(group, chika, ramp(t, prompt + 1.3, prompt + 1.7));
    },
  });

  // The pen's start is worked out as soon as scene runs, unlike the poses, so the timeline must
  // know 'letter' by then.
  letterSection(kit, [35, 39.5], {
    who: 'chika',
    units: [{ letters: 'i', kind: 'V' }],
    write: [cue('letter').at + 1.2, 1.2],
    pulse: 'i3',
    mouth: 'e',
    pose: t => ({ arms: { r: mixPose(REST, fingerUp(), around(t, 'i3', 0.35, 0.4)) } }),
  });

  wordsSection(kit, [39.5, 47.9], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['f', 'i', 'sh'], kinds: 'CVC', picture: 'ph-sb06-fish', at: ['w1f', 'w1i', 'w1sh'], blend: 'w1' },
      { units: ['d', 'i', 'sh'], kinds: 'CVC', picture: 'ph-sc06-dish', at: ['w2d', 'w2i', 'w2sh'], blend: 'w2' },
    ],
  });

  chantSection(kit, [47.9, 60.1], {
    who: 'chika',
    letter: 'i',
    mouth: 'e',
    hits: CHANT_HITS,
    lines: chantLines('i', PHRASE),
    x: 560,
    back(group) {
      const { chalk, pose } = board(group);
      pose(900, 612, 1);
      el(chalk, 'path', { d: 'M-30 -275 V-165', 'stroke-width': 13 });
      // The chalk group strokes what it holds; without a stroke of its own the dot keeps its
      // radius of 9.
      el(chalk, 'circle', { cx: -30, cy: -303, r: 9, stroke: 'none' });
    },
    // The bob goes from -4 at beat 0 to 2 at beat 1, which moves the hand's target from -137 to
    // -143.
    pose: (t, beat, arms) => ({
      arms: { r: mixPose(arms.r, fingerUp(6 * beat - 4), ramp(t, 47.9, 48.5)) },
    }),
  });
}
