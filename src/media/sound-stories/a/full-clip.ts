/*
 * Puts the full clip together: its music, its cues and its sections, from the story through the
 * action, the letter and the words to the chant. Sections meet end to end on one clock, and the
 * poses look up their moments by cue name instead of repeating times. A cue that is renamed or
 * moved must therefore still suit the section that uses it.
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
import { bump, riseFall } from '../../../rules/media/timing.ts';
import { motionLines } from '../../stage/effects.ts';
import type { Kit } from '../../stage/kit.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { around, cue, during } from '../../stage/timeline.ts';
import { WIDE_OPEN } from './ada.ts';
import { mango } from './props.ts';
import { storyScene } from './scene.ts';
import timing from './timing.ts';

/**
 * The same text is spoken at c4 and c9 and handed to chantLines, so the voice and the lines can't
 * differ.
 */
const PHRASE = 'hands open wide,';

export const STORY_END = timing.length;
/**
 * The chant section's range runs on to 60, past this length, so it is still showing when the clip
 * ends.
 */
export const LENGTH = 57.8;
export const SHEET = [2.5, 5.5, 7.4, 10, 13.6, 15.8, 18.9, 21.5, 25, 46.2, 37.8, 51.3];

/**
 * The calm bed lasts until 47.1, where the chant section starts. The second comes in at 46.6, an
 * overlap of 0.5, and 46.6 + 11.2 = 57.8 ends it with the clip.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 47.1, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 46.6, from: 8, dur: 11.2, gain: 0.22 },
];

/**
 * Story times come from timing, with sounds added by cue name. The later cues are written 13
 * early: 'letter' at 21.3 plays at 34.3, just after its section starts at 34.1.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, {
    j1: { sfx: 'whoosh', gain: 0.5 },
    j2: { sfx: 'whoosh', gain: 0.5 },
    p1: { sfx: 'tap', gain: 0.55 },
    p2: { sfx: 'tap', gain: 0.55 },
    p3: { sfx: 'tap', gain: 0.55 },
    fall: { sfx: 'whoosh', gain: 0.6 },
    thud: { sfx: 'thud' },
    a1: { dur: 0.7 },
    a1b: { dur: 0.7 },
  }),
  ...shiftedCues(13, [
    ['nowyou', 15.9, { say: 'Now you! Jump back, open your hands, and say' }],
    ['a2', 19.95, { sound: 'a', dur: 0.8 }],
    ['letter', 21.3, { say: 'This is the letter. Watch the pen.' }],
    ['a3', 24.4, { sound: 'a', dur: 0.6 }],
    ['w1c', 26, { clip: 'phonemes/c_k' }],
    ['w1a', 26.8, { clip: 'phonemes/a' }],
    ['w1t', 27.6, { clip: 'phonemes/t' }],
    ['w1', 28.4, { say: 'cat' }],
    ['w2b', 30.2, { clip: 'phonemes/b' }],
    ['w2a', 31, { clip: 'phonemes/a' }],
    ['w2g', 31.8, { clip: 'phonemes/g' }],
    ['w2', 32.6, { say: 'bag' }],
    ['c1', 34.6, { sound: 'a', dur: 0.4 }],
    ['c2', 35.35, { sound: 'a', dur: 0.4 }],
    ['c3', 36.1, { sound: 'a', dur: 0.4 }],
    ['c4', 36.8, { say: PHRASE }],
    ['c5', 38.1, { sound: 'a', dur: 0.7 }],
    ['c6', 39.3, { sound: 'a', dur: 0.4 }],
    ['c7', 40.05, { sound: 'a', dur: 0.4 }],
    ['c8', 40.8, { sound: 'a', dur: 0.4 }],
    ['c9', 41.5, { say: PHRASE }],
    ['c10', 42.8, { sound: 'a', dur: 0.8 }],
  ]),
];

/**
 * The cues must be known before this runs, because the letter section reads cue('letter') during
 * the set-up and not while drawing.
 */
export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 34.1], {
    k: 3.4,
    // The startle starts 0.15 before the sound and is full 0.25 after it. With a2 at 32.95, that
    // is 32.8 to 33.2, while she moves from 640 to 680.
    pose(t) {
      const { at, end } = cue('a2');
      const startled = riseFall(t, at - 0.15, at + 0.25, end + 0.4, end + 0.9);
      const lift = 16 * bump(t, at - 0.15, 0.4);
      return {
        x: 640 + 40 * startled,
        lift,
        legs: lift > 2 ? 'jump' : 'stand',
        face: startled > 0.1 ? 'surprised' : 'smile',
        mouth: during(t, 'a2', 0.05) ? 'a' : null,
        arms: opened(startled),
      };
    },
    // The marks are placed from the top of her head, so they go along with the hop.
    marks(t, group, ada) {
      const [x, y] = ada.at('headTop');
      const strength = bump(t, cue('a2').at - 0.15, 0.6);
      motionLines(group, [x - 150, y + 120], 180, strength, { len: 60, gap: 26 });
    },
  });

  // Writing starts at 34.3 + 1.2 = 35.5 and takes 1.6, so it is done by 37.1, before the pulse of
  // a3 at 37.4.
  letterSection(kit, [34.1, 38.7], {
    units: [{ letters: 'a', kind: 'V' }],
    write: [cue('letter').at + 1.2, 1.6],
    pulse: 'a3',
    mouth: 'a',
    pose(t) {
      const startled = around(t, 'a3', 0.25, 0.35);
      return { face: startled > 0.3 ? 'surprised' : 'smile', arms: opened(startled) };
    },
  });

  // Each word needs one kind and one cue for each unit, in the same order; the blend cue is for
  // the whole word.
  wordsSection(kit, [38.7, 47.1], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['c', 'a', 't'], kinds: 'CVC', picture: 'ph-l03-cat', at: ['w1c', 'w1a', 'w1t'], blend: 'w1' },
      { units: ['b', 'a', 'g'], kinds: 'CVC', picture: 'ph-L06-bag', at: ['w2b', 'w2a', 'w2g'], blend: 'w2' },
    ],
  });

  chantSection(kit, [47.1, 60], {
    letter: 'a',
    mouth: 'a',
    hits: CHANT_HITS,
    lines: chantLines('a', PHRASE),
    // The mango is made once, and the returned function only poses it. A full beat lifts it by 30,
    // from 470 to 440.
    back(group) {
      const big = mango(group);
      return (t, beat) => big.pose(880, 470 - 30 * beat, 4, 10 * Math.sin(3 * t));
    },
    // Each half of the chant has one startle, and c9 is where the lookup changes from c5 to c10.
    // Keep c9 clear of both, or a startle would be cut short.
    pose(t, _beat, arms) {
      const startled = around(t, t < cue('c9').at ? 'c5' : 'c10', 0.2, 0.3);
      const face = startled > 0.3 ? 'surprised' : 'smile';
      return { x: 470 - 30 * startled, face, arms: opened(startled, arms.r) };
    },
  });
}

/**
 * Weight 0 gives the starting arm and 1 the open one. Both sides get the same object, so don't
 * change one in place.
 */
function opened(weight: number, from: ArmPose = REST) {
  const arm = mixPose(from, WIDE_OPEN, weight);
  return { l: arm, r: arm };
}
