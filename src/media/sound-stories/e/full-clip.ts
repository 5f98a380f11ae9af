/*
 * Puts the whole clip for "e" together: the story, then an action to copy, the letter, two words
 * and a chant. `CUES` gives the sounds their times, and the sections look those cues up by name to
 * move mouths, brows and arms. The sections follow each other without a gap, so a boundary that
 * moves must move in both neighbours, and the cues between them with it.
 */
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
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
import { hat } from './props.ts';
import { questionMark } from './question-mark.ts';
import { storyScene } from './scene.ts';
import timing from './timing.ts';

const PHRASE = 'what is on the floor?';
/**
 * One arm for the action, letter and chant sections, so that the child sees the same gesture each
 * time.
 */
const AT_THE_FLOOR: PlainArm = { to: [60, 0], hand: 'point', elbow: 'down' };

export const STORY_END = timing.length;
export const LENGTH = 57.2;
export const SHEET = [1.5, 3.6, 7.6, 10.5, 13, 16, 18.6, 21, 22.6, 25.8, 32.4, 50.7];

/**
 * The beds overlap from 45.8 to 46.2, around the start of the chant. The second ends at 45.8 +
 * 11.4 = 57.2, which is `LENGTH`.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 46.2, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 45.8, from: 8, dur: 11.4, gain: 0.22 },
];

/**
 * The later cues are written 14.2 early: `nowyou` at 13.4 plays at 27.6, just after its section
 * opens at 27.4. Change the shift and the section times together. Names must stay unique across
 * both lists, since `cue` finds a time by name alone.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, {
    wind: { sfx: 'whoosh', gain: 0.6 },
    e1: { dur: 1 },
    hop: { sfx: 'boing', gain: 0.35 },
  }),
  ...shiftedCues(14.2, [
    ['nowyou', 13.4, { say: 'Now you! Lift your eyebrows, point at the floor, and say' }],
    ['e2', 17.7, { sound: 'e', dur: 1.2 }],
    ['letter', 19.6, { say: 'This is the letter. Watch.' }],
    ['e3', 21.8, { sound: 'e', dur: 0.8 }],
    ['w1h', 24, { clip: 'phonemes/h' }],
    ['w1e', 24.8, { clip: 'phonemes/e' }],
    ['w1n', 25.6, { clip: 'phonemes/n' }],
    ['w1', 26.4, { say: 'hen' }],
    ['w2n', 28.2, { clip: 'phonemes/n' }],
    ['w2e', 29, { clip: 'phonemes/e' }],
    ['w2t', 29.8, { clip: 'phonemes/t' }],
    ['w2', 30.6, { say: 'net' }],
    ['c1', 32.6, { sound: 'e', dur: 0.4 }],
    ['c2', 33.35, { sound: 'e', dur: 0.4 }],
    ['c3', 34.1, { sound: 'e', dur: 0.4 }],
    ['c4', 34.8, { say: PHRASE }],
    ['c5', 36.3, { sound: 'e', dur: 0.8 }],
    ['c6', 37.4, { sound: 'e', dur: 0.4 }],
    ['c7', 38.15, { sound: 'e', dur: 0.4 }],
    ['c8', 38.9, { sound: 'e', dur: 0.4 }],
    ['c9', 39.6, { say: PHRASE }],
    ['c10', 41.1, { sound: 'e', dur: 0.9 }],
  ]),
];

export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 33.6], {
    who: 'obi',
    // Follows the order of the spoken instruction: the brows go up first, then the arm points from
    // 30 to 30.8, and the mouth opens only with the sound at 31.9. Brows and arm then stay as they
    // are until the section ends.
    pose(t) {
      const start = cue('nowyou').at;
      const isPuzzled = ramp(t, start + 1.2, start + 2) > 0.4;
      const pointing = ramp(t, start + 2.4, start + 3.2);
      return {
        brows: isPuzzled ? 'up' : null,
        eyes: isPuzzled ? 'wide' : null,
        headTilt: 8 * pointing,
        gaze: [0.5, 0.9 * pointing],
        mouth: during(t, 'e2') ? 'e' : null,
        arms: { l: REST, r: mixPose(REST, AT_THE_FLOOR, pointing) },
      };
    },
    // No clearing is needed here, because `questionMark` empties the group itself.
    marks(t, group, obi) {
      const [x, y] = obi.at('headTop');
      questionMark(group, t, [x + 150, y + 40], cue('e2').at, cue('e2').end + 0.3);
    },
  });

  letterSection(kit, [33.6, 37.7], {
    who: 'obi',
    units: [{ letters: 'e', kind: 'V' }],
    write: [cue('letter').at + 1, 1.4],
    pulse: 'e3',
    mouth: 'e',
    // Mixes from the arm that the section hands in, so at weight 0 its own movement is left as it
    // was.
    pose: (t, arms) => ({
      brows: during(t, 'e3', 0.2) ? 'up' : null,
      arms: { r: mixPose(arms.r, AT_THE_FLOOR, around(t, 'e3', 0.35, 0.4)) },
    }),
  });

  // Units and cues pair by position: "h" goes with `w1h`, "e" with `w1e`, "n" with `w1n`. Both
  // lists need the same length.
  wordsSection(kit, [37.7, 46.2], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['h', 'e', 'n'], kinds: 'CVC', picture: 'ph-l04-hen', at: ['w1h', 'w1e', 'w1n'], blend: 'w1' },
      { units: ['n', 'e', 't'], kinds: 'CVC', picture: 'ph-sb03-net', at: ['w2n', 'w2e', 'w2t'], blend: 'w2' },
    ],
  });

  chantSection(kit, [46.2, 58.2], {
    who: 'obi',
    letter: 'e',
    mouth: 'e',
    hits: CHANT_HITS,
    lines: chantLines('e', PHRASE),
    // The hat lies on the ground and jumps with the music: a full beat lifts it from 612 to 602.
    front(group) {
      const lying = hat(group);
      return (_t, beat) => lying.pose(690, 612 - 10 * beat, 2.6);
    },
    // The brows follow the arm's weight and not the cue, so they rise and fall with the gesture.
    pose(t, _beat, arms) {
      const pointing = around(t, chantKey(t), 0.35, 0.3);
      return {
        brows: pointing > 0.3 ? 'up' : null,
        arms: { r: mixPose(arms.r, AT_THE_FLOOR, pointing) },
      };
    },
  });
}
