/*
 * Lays out the whole clip for the sound "c_k", from the story to the chant. A knock and the spoken
 * sound are separate cues: in the action part the arm and rings follow the knock, while the mouth
 * follows the voice. In the chant both start together, so the hits can drive the arm and the door
 * alike. Cue times in the second list have an offset added, but section bounds do not, so they
 * must be kept in step by hand.
 */
import type { Point } from '../../../rules/media/point.ts';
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
import { impactRings } from '../../stage/effects.ts';
import type { Kit } from '../../stage/kit.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { circle, line } from '../../stage/shapes.ts';
import { C } from '../../stage/stage.ts';
import { around, cue, during } from '../../stage/timeline.ts';
import { knockAt, knockingArm } from './knocking.ts';
import { doorway } from './props.ts';
import { storyScene } from './scene.ts';
import timing from './timing.ts';

const PHRASE = 'knock at the door,';
/**
 * These are the knock effects, which start 0.05 seconds before the matching voice cues 'a1' to
 * 'a3'.
 */
const ACTION_KNOCKS = ['a1n', 'a2n', 'a3n'];
/** Where her fist lands, in body units. */
const SPOT: Point = [62, -112];

export const STORY_END = timing.length;
export const LENGTH = 57.5;
export const SHEET = [2, 6, 7.8, 10.2, 13.5, 16.5, 18.3, 19.8, 22.4, 24.5, 31.9, 50.8];

/**
 * The beds overlap from 46.1 to 46.5, and the second ends at 46.1 + 11.4 = 57.5, the full length.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 46.5, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 46.1, from: 8, dur: 11.4, gain: 0.22 },
];

/**
 * An offset of 14.5 turns 'nowyou' into 27.7 and the first chant hit into 47.1. Each knocked()
 * call adds two cues, so its result is spread into the list.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, {
    s1: { sfx: 'knock', gain: 0.22 },
    s2: { sfx: 'knock', gain: 0.22 },
    n1: { sfx: 'knock' },
    n2: { sfx: 'knock' },
    n3: { sfx: 'knock' },
  }),
  ...shiftedCues(14.5, [
    ['nowyou', 13.2, { say: 'Now you! Make a fist, knock, and say' }],
    ['a1n', 16.6, { sfx: 'knock' }],
    ['a1', 16.65, { sound: 'c_k' }],
    ['a2n', 17.35, { sfx: 'knock' }],
    ['a2', 17.4, { sound: 'c_k' }],
    ['a3n', 18.1, { sfx: 'knock' }],
    ['a3', 18.15, { sound: 'c_k' }],
    ['letter', 19.5, { say: 'Two letters make this sound.' }],
    ['k4', 21.9, { sound: 'c_k' }],
    ['w1c', 23.9, { clip: 'phonemes/c_k' }],
    ['w1a', 24.7, { clip: 'phonemes/a' }],
    ['w1t', 25.5, { clip: 'phonemes/t' }],
    ['w1', 26.3, { say: 'cat' }],
    ['w2s', 28.1, { clip: 'phonemes/s' }],
    ['w2a', 28.9, { clip: 'phonemes/a' }],
    ['w2ck', 29.7, { clip: 'phonemes/c_k' }],
    ['w2', 30.5, { say: 'sack' }],
    ...knocked('c1', 32.6),
    ...knocked('c2', 33.35),
    ...knocked('c3', 34.1),
    ['c4', 34.8, { say: PHRASE }],
    ...knocked('c5', 36.2),
    ...knocked('c6', 37.4),
    ...knocked('c7', 38.15),
    ...knocked('c8', 38.9),
    ['c9', 39.6, { say: PHRASE }],
    ...knocked('c10', 41),
  ]),
];

export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 33.8], {
    x: 560,
    // Nothing here moves, so it is drawn once and no frame function is returned. The dashed line
    // is left open at the bottom, like a door frame.
    back(group) {
      const dashed = { 'stroke-dasharray': '22 18' };
      line(group, 'M750 690 V90 H1050 V690', C['wood-dark'], 8, dashed);
      circle(group, [795, 420, 13], C['wood-dark']);
    },
    pose(t) {
      // The arm is up by 29.3, before the first knock at 31.1.
      const raised = ramp(t, cue('nowyou').at + 0.8, cue('nowyou').at + 1.6);
      return {
        mouth: ['a1', 'a2', 'a3'].some(name => during(t, name)) ? 'u' : null,
        arms: { l: REST, r: mixPose(REST, knockingArm(SPOT, knockAt(t, ACTION_KNOCKS)), raised) },
      };
    },
    marks(t, group, ada) {
      impactRings(
        group,
        t,
        ACTION_KNOCKS.map(name => ({ at: ada.at(SPOT), when: cue(name).at })),
      );
    },
  });

  // The letters are two units here, while 'sack' below treats 'ck' as one, with a single kind and
  // a single cue.
  letterSection(kit, [33.8, 37.9], {
    units: [
      { letters: 'c', kind: 'C' },
      { letters: 'k', kind: 'C' },
    ],
    write: [cue('letter').at + 0.3, 1.9],
    pulse: 'k4',
    mouth: 'u',
    // The knocking arm is blended over the arm the section hands in, and only around 'k4'.
    pose: (t, arms) => ({
      arms: {
        r: mixPose(arms.r, knockingArm(SPOT, knockAt(t, ['k4'])), around(t, 'k4', 0.7, 0.5)),
      },
    }),
  });

  wordsSection(kit, [37.9, 46.5], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['c', 'a', 't'], kinds: 'CVC', picture: 'ph-l03-cat', at: ['w1c', 'w1a', 'w1t'], blend: 'w1' },
      { units: ['s', 'a', 'ck'], kinds: 'CVC', picture: 'ph-l03-sack', at: ['w2s', 'w2a', 'w2ck'], blend: 'w2' },
    ],
  });

  // The end lies past LENGTH, so the clip finishes inside the chant.
  chantSection(kit, [46.5, 58.5], {
    letter: 'k',
    mouth: 'u',
    hits: CHANT_HITS,
    lines: chantLines('k', PHRASE),
    x: 420,
    back(group) {
      const door = doorway(group);
      // Uses the same knockAt value as the arm below, so the door answers the fist in the same
      // frame.
      return t => door.pose({ x: 720, y: 620, k: 1.6, knock: knockAt(t, CHANT_HITS) });
    },
    pose(t, _beat, arms) {
      // 46.5 repeats the start of the section and has to move with it. The arm is up at 46.9, 0.2
      // seconds before 'c1'.
      const raised = ramp(t, 46.5, cue('c1').at - 0.2);
      return {
        arms: { r: mixPose(arms.r, knockingArm([67, -108], knockAt(t, CHANT_HITS), 22), raised) },
      };
    },
  });
}

/** In the chant a knock sounds together with every "k". */
function knocked(name: string, at: number): SceneCue[] {
  // The knock takes the name with an "n" added, so 'c1' gives 'c1' and 'c1n'. The plain name stays
  // with the voice, and both get the same time.
  return [
    [name, at, { sound: 'c_k' }],
    [`${name}n`, at, { sfx: 'knock', gain: 0.6 }],
  ];
}
