/*
 * Joins the whole clip for the sound l: the story, an arm movement to copy, the letter, two words
 * and a chant. Each section starts at the second where the one before it ends. What ties the
 * sections to the sound is the cue names, through which the poses look up their times, so moving a
 * cue may mean moving the borders of its section as well.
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
import { ease, ramp } from '../../../rules/media/timing.ts';
import type { Kit } from '../../stage/kit.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { around, cue, during, progress } from '../../stage/timeline.ts';
import { lamp } from './props.ts';
import { storyScene } from './scene.ts';
import { lift } from './searchers.ts';
import timing from './timing.ts';

/**
 * Both the spoken cues `c4` and `c9` and the lines of the chant take this text, which keeps them
 * the same.
 */
const PHRASE = 'lift it slowly,';

export const STORY_END = timing.length;
export const LENGTH = 60.2;
export const SHEET = [2.5, 5.6, 8.6, 10.6, 15.6, 18, 21, 23.4, 26.5, 36.7, 42.3, 53.45];

/**
 * The beds overlap from 48.2 to 48.7, and the second ends at 48.2 + 12 = 60.2, which is `LENGTH`.
 * A new length needs a new `dur` here.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 48.7, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 48.2, from: 8, dur: 12, gain: 0.22 },
];

/**
 * The shift is added to each time in the second list: `nowyou` comes at 13 + 15.7 = 28.7, just
 * after the story ends at 28.5.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, { l1: { dur: 0.7 }, l1b: { dur: 0.7 } }),
  ...shiftedCues(15.7, [
    ['nowyou', 13, { say: 'Now you! Lift your hand slowly, and say' }],
    ['l2', 16.5, { sound: 'l', dur: 2.2 }],
    ['letter', 19.2, { say: 'This is the letter. Watch the pen.' }],
    ['l3', 22.2, { sound: 'l', dur: 1 }],
    ['w1l', 24.2, { clip: 'phonemes/l' }],
    ['w1a', 24.9, { clip: 'phonemes/a' }],
    ['w1m', 25.6, { clip: 'phonemes/m' }],
    ['w1p', 26.3, { clip: 'phonemes/p' }],
    ['w1', 27.1, { say: 'lamp' }],
    ['w2b', 28.9, { clip: 'phonemes/b' }],
    ['w2e', 29.7, { clip: 'phonemes/e' }],
    ['w2l', 30.5, { clip: 'phonemes/l' }],
    ['w2', 31.3, { say: 'bell' }],
    ['c1', 33.3, { sound: 'l', dur: 0.45 }],
    ['c2', 34.05, { sound: 'l', dur: 0.45 }],
    ['c3', 34.8, { sound: 'l', dur: 0.45 }],
    ['c4', 35.5, { say: PHRASE }],
    ['c5', 36.9, { sound: 'l', dur: 1 }],
    ['c6', 38.3, { sound: 'l', dur: 0.45 }],
    ['c7', 39.05, { sound: 'l', dur: 0.45 }],
    ['c8', 39.8, { sound: 'l', dur: 0.45 }],
    ['c9', 40.5, { say: PHRASE }],
    ['c10', 41.9, { sound: 'l', dur: 1.1 }],
  ]),
];

export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 34.7], {
    who: 'titi',
    pose(t) {
      const prompt = cue('nowyou').at;
      const { end } = cue('l2');
      // The arm first rises by a mere 0.08 as a hint. Taking the larger value keeps it there when
      // `l2` begins with a progress of 0, until the real lift overtakes it.
      const risen = Math.max(0.08 * ramp(t, prompt + 0.8, prompt + 1.6), ease(progress(t, 'l2')));
      return {
        mouth: during(t, 'l2') ? 'l' : null,
        gaze: [0.4, -0.6 * risen],
        arms: { r: mixPose(lift(risen), REST, ramp(t, end + 0.3, end + 0.9)) },
      };
    },
  });

  letterSection(kit, [34.7, 39.4], {
    who: 'titi',
    units: [{ letters: 'l', kind: 'C' }],
    write: [cue('letter').at + 1.3, 1],
    pulse: 'l3',
    mouth: 'l',
    // `lift(0)` is not the resting arm, so the weight eases her into the movement and out of it
    // while the lift itself follows the sound.
    pose: t => ({ arms: { r: mixPose(REST, lift(progress(t, 'l3')), around(t, 'l3', 0.3, 0.4)) } }),
  });

  // `at` names one cue for each unit, not for each letter: `ll` is a single unit, so bell has
  // three cues.
  wordsSection(kit, [39.4, 48.6], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['l', 'a', 'm', 'p'], kinds: 'CVCC', picture: 'ph-L06-lamp', at: ['w1l', 'w1a', 'w1m', 'w1p'], blend: 'w1' },
      { units: ['b', 'e', 'll'], kinds: 'CVC', picture: 'ph-sc06-bell', at: ['w2b', 'w2e', 'w2l'], blend: 'w2' },
    ],
  });

  chantSection(kit, [48.6, 61.7], {
    who: 'titi',
    letter: 'l',
    mouth: 'l',
    hits: CHANT_HITS,
    lines: chantLines('l', PHRASE),
    front(group) {
      const light = lamp(group);
      // The lamp shows no flame unless `lit` is given, since its default is 0.
      return (_, beat) => light.pose({ x: 860, y: 430 - 20 * beat, k: 2.6, lit: 1 });
    },
    pose(t, _beat, arms) {
      // `c5` is over by 53.6 and `c9` starts at 56.2, so the switch happens while the arm follows
      // the chant's own pose.
      const long = t < cue('c9').at ? 'c5' : 'c10';
      return { arms: { r: mixPose(arms.r, lift(progress(t, long)), around(t, long, 0.3, 0.35)) } };
    },
  });
}
