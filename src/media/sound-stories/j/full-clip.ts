/*
 * Joins the whole clip for the sound j: the story, then jumps to copy, the letter, two words and a
 * chant. The cue list sets when things are heard, and the sections find those moments by name, so
 * both must use the same names. One pair of helpers makes the hops after the story, each timed to
 * land on its sound. Section bounds are fixed seconds and do not follow a cue that is moved.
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
import { bump, ramp } from '../../../rules/media/timing.ts';
import type { CharacterPose } from '../../stage/character/character.ts';
import { impactRings } from '../../stage/effects.ts';
import type { Kit } from '../../stage/kit.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { cue, during } from '../../stage/timeline.ts';
import { ARMS_UP } from './chidi.ts';
import { storyScene } from './scene.ts';
import timing from './timing.ts';

/**
 * Spoken at c4 and c9 and also given to the chant's lines, which keeps the two the same.
 */
const PHRASE = 'jump and say';
const LANDINGS = ['j4', 'j5', 'j6'];

export const STORY_END = timing.length;
export const LENGTH = 58.5;
export const SHEET = [2.5, 5.6, 9.4, 12.5, 14, 17.6, 21, 24.5, 28, 32.6, 41.2, 51.6];

/**
 * The second bed comes in at 47.4, 0.4 s before the first ends, and stops at 58.5, which is
 * LENGTH.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 47.8, gain: 0.1 },
  { file: 'B3-chant-bed-fast.wav', at: 47.4, from: 4, dur: 11.1, gain: 0.2 },
];

/**
 * Times after the story are written 17 s early: 'j4' at 15.9 comes at 32.9, inside the action
 * section that ends at 35.6.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, { hit: { sfx: 'tap', gain: 0.6 } }),
  ...shiftedCues(17, [
    ['nowyou', 13.1, { say: 'Now you! Jump, and say' }],
    ['j4', 15.9, { sound: 'j' }],
    ['j5', 16.8, { sound: 'j' }],
    ['j6', 17.7, { sound: 'j' }],
    ['letter', 18.9, { say: 'This is the letter. Watch the pen.' }],
    ['j7', 21.2, { sound: 'j' }],
    ['w1j', 23.1, { clip: 'phonemes/j' }],
    ['w1a', 23.9, { clip: 'phonemes/a' }],
    ['w1m', 24.7, { clip: 'phonemes/m' }],
    ['w1', 25.5, { say: 'jam' }],
    ['w2j', 27.2, { clip: 'phonemes/j' }],
    ['w2u', 28, { clip: 'phonemes/u' }],
    ['w2g', 28.8, { clip: 'phonemes/g' }],
    ['w2', 29.6, { say: 'jug' }],
    ['c1', 31.3, { sound: 'j' }],
    ['c2', 32.05, { sound: 'j' }],
    ['c3', 32.8, { sound: 'j' }],
    ['c4', 33.5, { say: PHRASE }],
    ['c5', 34.7, { sound: 'j' }],
    ['c6', 35.9, { sound: 'j' }],
    ['c7', 36.65, { sound: 'j' }],
    ['c8', 37.4, { sound: 'j' }],
    ['c9', 38.1, { say: PHRASE }],
    ['c10', 39.3, { sound: 'j' }],
  ]),
];

export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 35.6], {
    who: 'obi',
    y: 680,
    pose(t) {
      const prompt = cue('nowyou');
      const hop = hopAt(t, LANDINGS, 0.6);
      // This flips once, halfway between 1.4 s into the prompt and its end, and stays true, so
      // between hops he stands with legs apart.
      const isReady = ramp(t, prompt.at + 1.4, prompt.end) > 0.5;
      // The legs must come after the spread, since they replace those that hopping sets.
      return {
        ...hopping(hop, 26),
        legs: hop > 0.05 ? 'jump' : isReady ? 'apart' : 'stand',
        mouth: LANDINGS.some(name => during(t, name, 0.05)) ? 'u' : 'smile',
      };
    },
    marks(t, group) {
      // The rings lie at 680, the same height as the ground he is given above.
      const hits = LANDINGS.map(name => ({ at: [640, 680] as const, when: cue(name).at }));
      impactRings(group, t, hits, { size: 110 });
    },
  });

  letterSection(kit, [35.6, 39.6], {
    who: 'obi',
    units: [{ letters: 'j', kind: 'C' }],
    write: [cue('letter').at + 1, 1.4],
    pulse: 'j7',
    mouth: 'u',
    pose: t => hopping(hopAt(t, ['j7'], 0.6), 20),
  });

  wordsSection(kit, [39.6, 47.8], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['j', 'a', 'm'], kinds: 'CVC', picture: 'ph-l09-jam', at: ['w1j', 'w1a', 'w1m'], blend: 'w1' },
      { units: ['j', 'u', 'g'], kinds: 'CVC', picture: 'ph-l09-jug', at: ['w2j', 'w2u', 'w2g'], blend: 'w2' },
    ],
  });

  chantSection(kit, [47.8, 60], {
    who: 'obi',
    letter: 'j',
    mouth: 'u',
    hits: CHANT_HITS,
    lines: chantLines('j', PHRASE),
    x: 640,
    // The hops are shorter here, as some chant sounds come only 0.75 s apart.
    pose: t => hopping(hopAt(t, CHANT_HITS, 0.44), 22, { a: 40, b: 20 }),
  });
}

/** Each hop lands on its cue. */
function hopAt(t: number, cues: readonly string[], dur: number): number {
  // With a length of 0.6, the hop for 'j4' runs from 32.3 to 32.9. The highest bump wins, and an
  // empty list would give minus infinity, so pass at least one cue.
  return Math.max(...cues.map(name => bump(t, cue(name).at - dur, dur)));
}

/**
 * Lift and arms share one weight: hop 0.5 with height 26 lifts him 13, with the arms halfway up.
 */
function hopping(hop: number, height: number, rest: ArmPose = REST): CharacterPose {
  const arm = mixPose(rest, ARMS_UP, hop);
  return { lift: height * hop, legs: hop > 0.05 ? 'jump' : 'stand', arms: { l: arm, r: arm } };
}
