/*
 * Puts the whole clip for "ee" together: the story first, then an action to copy, the letters, two
 * words and a chant. The sections take their timing from the names in `CUES`, so sound and
 * movement stay in step. In the action, letter and chant sections the same sign goes with the
 * sound: happy eyes and both arms opened by `opened`.
 */
import { type ArmPose, mixPose, REST } from '../../../rules/media/rig/arms.ts';
import {
  CHANT_HITS,
  chantLines,
  type MusicBed,
  type SceneCue,
  shiftedCues,
  storyCues,
} from '../../../rules/media/sound-stories/full-clip.ts';
import { ramp } from '../../../rules/media/timing.ts';
import type { Kit } from '../../stage/kit.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantKey, chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { around, cue, during } from '../../stage/timeline.ts';
import { OPEN_ARM } from './people.ts';
import { beePicture } from './props.ts';
import { storyScene } from './scene.ts';
import { sparkles } from './sparkles.ts';
import timing from './timing.ts';

const PHRASE = 'show your teeth,';

export const STORY_END = timing.length;
export const LENGTH = 57;
export const SHEET = [2, 7.5, 10.6, 13, 16.5, 19.5, 21.8, 24, 26.2, 32, 36.6, 49.8];

/**
 * The calm bed runs to 45.6 and the chant bed starts at 45.2, so they overlap by 0.4 around the
 * start of the chant. The second ends at 45.2 + 11.8 = 57, the length of the clip.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 45.6, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 45.2, from: 8, dur: 11.8, gain: 0.22 },
];

/**
 * The later cues are written 14 early: `ee2` at 17.3 plays at 31.3 and ends at 33.5, inside the
 * section that closes at 34.1. If the shift changes, the section times must change with it.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, {
    scrub: { sfx: 'hiss', gain: 0.3 },
    scrub2: { sfx: 'hiss', gain: 0.35 },
    ee1: { dur: 1.6 },
    ee1b: { dur: 1.4 },
  }),
  ...shiftedCues(14, [
    ['nowyou', 14.4, { say: 'Now you! Smile wide, and say' }],
    ['ee2', 17.3, { sound: 'ee', dur: 2.2 }],
    ['letter', 20.4, { say: 'Two letters, one sound.' }],
    ['ee3', 22.2, { sound: 'ee', dur: 1 }],
    ['w1t', 24.5, { clip: 'phonemes/t' }],
    ['w1r', 25.2, { clip: 'phonemes/r' }],
    ['w1ee', 25.9, { clip: 'phonemes/ee' }],
    ['w1', 26.7, { say: 'tree' }],
    ['w2b', 28.5, { clip: 'phonemes/b' }],
    ['w2ee', 29.3, { clip: 'phonemes/ee' }],
    ['w2', 30.1, { say: 'bee' }],
    ['c1', 32.1, { sound: 'ee', dur: 0.45 }],
    ['c2', 32.85, { sound: 'ee', dur: 0.45 }],
    ['c3', 33.6, { sound: 'ee', dur: 0.45 }],
    ['c4', 34.3, { say: PHRASE }],
    ['c5', 35.5, { sound: 'ee', dur: 1 }],
    ['c6', 36.8, { sound: 'ee', dur: 0.45 }],
    ['c7', 37.55, { sound: 'ee', dur: 0.45 }],
    ['c8', 38.3, { sound: 'ee', dur: 0.45 }],
    ['c9', 39, { say: PHRASE }],
    ['c10', 40.2, { sound: 'ee', dur: 1.2 }],
  ]),
];

export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 34.1], {
    // The arms open from 30.8 to 31.3, so they are wide when the sound starts, and they stay open
    // afterwards. The eyes go back with the end of the sound.
    pose: t => ({
      mouth: during(t, 'ee2', 0.1) ? 'ee' : null,
      eyes: during(t, 'ee2') ? 'happy' : null,
      arms: opened(REST, ramp(t, cue('ee2').at - 0.5, cue('ee2').at)),
    }),
    // Emptied on each call, so that no mark from an earlier time remains.
    marks(t, group, ada) {
      group.replaceChildren();
      sparkles(group, t, 'ee2', ada.at('mouth'), 120, 30);
    },
  });

  letterSection(kit, [34.1, 38], {
    units: [{ letters: 'ee', kind: 'V' }],
    write: [cue('letter').at + 0.1, 1.9],
    pulse: 'ee3',
    mouth: 'ee',
    // Here the arms open and close again around the sound, unlike in the action above.
    pose: (t, arms) => ({
      eyes: during(t, 'ee3') ? 'happy' : null,
      arms: opened(arms.r, around(t, 'ee3', 0.4, 0.4)),
    }),
  });

  // "ee" is a single unit with a single cue, so "tree" has three units, three cues and three
  // letters in `kinds`.
  wordsSection(kit, [38, 45.6], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['t', 'r', 'ee'], kinds: 'CCV', picture: 'ph-l10-tree', at: ['w1t', 'w1r', 'w1ee'], blend: 'w1' },
      { units: ['b', 'ee'], kinds: 'CV', draw: beePicture, at: ['w2b', 'w2ee'], blend: 'w2' },
    ],
  });

  chantSection(kit, [45.6, 58], {
    letter: 'ee',
    mouth: 'ee',
    hits: CHANT_HITS,
    lines: chantLines('ee', PHRASE),
    x: 640,
    // One key drives both eyes and arms, so they answer to the same hit.
    pose(t, _beat, arms) {
      const key = chantKey(t, 'c6');
      return { eyes: during(t, key) ? 'happy' : null, arms: opened(arms.r, around(t, key)) };
    },
  });
}

/**
 * Both sides share one mixed arm. A caller that passes `arms.r` therefore gives the left arm the
 * right one's pose as well, even at weight 0.
 */
function opened(from: ArmPose, weight: number) {
  const arm = mixPose(from, OPEN_ARM, weight);
  return { l: arm, r: arm };
}
