/*
 * Joins the whole clip for the sound m: the story, a humming exercise with a finger on the lips,
 * the letter, two words and a chant. The sections meet without gaps, and their poses find their
 * times through cue names. The same finger pose returns in the exercise, the letter and the long
 * sounds of the chant, so a change to it shows in all three.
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
import { ramp } from '../../../rules/media/timing.ts';
import { buzzLine } from '../../stage/effects.ts';
import type { Kit } from '../../stage/kit.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { el } from '../../stage/stage.ts';
import { around, cue, during } from '../../stage/timeline.ts';
import { storyScene } from './scene.ts';
import timing from './timing.ts';
import { FINGER_ON_LIPS } from './titi.ts';

const PHRASE = 'feel the buzz,';
/**
 * Three story cues share this one setting, so a new gain changes them together.
 */
const CLICK = { sfx: 'click', gain: 0.4 };

export const STORY_END = timing.length;
export const LENGTH = 60.8;
export const SHEET = [2.5, 7.6, 11.2, 15, 19, 21.8, 24.5, 28, 32.3, 40, 48.6, 54.1];

/**
 * The second bed enters at 49.4, before the first ends at 49.8, and runs to 49.4 + 11.4 = 60.8,
 * the same as `LENGTH`.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 49.8, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 49.4, from: 8, dur: 11.4, gain: 0.22 },
];

/**
 * Times in the second list are moved by 17.8, so `m3` sounds from 34.7 to 36.6, within the
 * exercise that ends at 37.2.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, { k1: CLICK, k2: CLICK, k3: CLICK, m1: { dur: 1.6 } }),
  ...shiftedCues(17.8, [
    ['nowyou', 12.4, { say: 'Now you! Close your lips, touch them with a finger, and hum' }],
    ['m3', 16.9, { sound: 'm', dur: 1.9 }],
    ['letter', 19.6, { say: 'This is the letter. Watch the pen.' }],
    ['m4', 21.8, { sound: 'm', dur: 0.9 }],
    ['w1m', 24, { clip: 'phonemes/m' }],
    ['w1a', 24.8, { clip: 'phonemes/a' }],
    ['w1t', 25.6, { clip: 'phonemes/t' }],
    ['w1', 26.4, { say: 'mat' }],
    ['w2m', 28.2, { clip: 'phonemes/m' }],
    ['w2u', 29, { clip: 'phonemes/u' }],
    ['w2d', 29.8, { clip: 'phonemes/d' }],
    ['w2', 30.6, { say: 'mud' }],
    ['c1', 32.6, { sound: 'm', dur: 0.45 }],
    ['c2', 33.35, { sound: 'm', dur: 0.45 }],
    ['c3', 34.1, { sound: 'm', dur: 0.45 }],
    ['c4', 34.8, { say: PHRASE }],
    ['c5', 36, { sound: 'm', dur: 1 }],
    ['c6', 37.4, { sound: 'm', dur: 0.45 }],
    ['c7', 38.15, { sound: 'm', dur: 0.45 }],
    ['c8', 38.9, { sound: 'm', dur: 0.45 }],
    ['c9', 39.6, { say: PHRASE }],
    ['c10', 40.8, { sound: 'm', dur: 1.1 }],
  ]),
];

export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 37.2], {
    who: 'titi',
    pose(t) {
      const prompt = cue('nowyou').at;
      // Mouth shapes are names and cannot be blended, so the ramp is cut at 0.5. The lips are
      // closed by 1.5 after the prompt and the finger sets out at 1.9, in the order in which the
      // voice asks for it.
      return {
        mouth: ramp(t, prompt + 0.9, prompt + 1.5) > 0.5 ? 'm' : 'smile',
        eyes: during(t, 'm3') ? 'happy' : 'open',
        arms: { r: mixPose(REST, FINGER_ON_LIPS, ramp(t, prompt + 1.9, prompt + 2.8)) },
      };
    },
    marks(t, group, titi) {
      const [x, y] = titi.at('lips');
      const buzz = { on: during(t, 'm3'), len: 80, amp: 12, angle: 90 };
      // Both lines are made anew in each frame. Without this they would pile up.
      group.replaceChildren();
      buzzLine(el(group, 'g'), t, { ...buzz, at: [x - 105, y] });
      // The shift of 0.03 in time puts this line out of step with the other one.
      buzzLine(el(group, 'g'), t + 0.03, { ...buzz, at: [x + 150, y] });
    },
  });

  letterSection(kit, [37.2, 41.3], {
    who: 'titi',
    units: [{ letters: 'm', kind: 'C' }],
    write: [cue('letter').at + 1, 1.5],
    pulse: 'm4',
    mouth: 'm',
    // The finger is on its way 0.4 before `m4` sounds and goes back within 0.4 after it.
    pose: t => ({ arms: { r: mixPose(REST, FINGER_ON_LIPS, around(t, 'm4', 0.4, 0.4)) } }),
  });

  wordsSection(kit, [41.3, 49.8], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['m', 'a', 't'], kinds: 'CVC', picture: 'ph-l04-mat', at: ['w1m', 'w1a', 'w1t'], blend: 'w1' },
      { units: ['m', 'u', 'd'], kinds: 'CVC', picture: 'ph-sb09-mud', at: ['w2m', 'w2u', 'w2d'], blend: 'w2' },
    ],
  });

  // The range runs on past `LENGTH`, so the sections cover the clip to its last frame.
  chantSection(kit, [49.8, 61.8], {
    who: 'titi',
    letter: 'm',
    mouth: 'm',
    hits: CHANT_HITS,
    lines: chantLines('m', PHRASE),
    pose(t, _beat, arms) {
      // The finger has left the lips about 0.35 after `c5` ends at 54.8. The change of cue at 57.4
      // therefore causes no jump.
      const long = t < cue('c9').at ? 'c5' : 'c10';
      return { arms: { r: mixPose(arms.r, FINGER_ON_LIPS, around(t, long, 0.35, 0.35)) } };
    },
  });
}
