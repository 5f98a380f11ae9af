/*
 * Puts the full clip for "g" together: the story, a try-it-yourself part with a hand on the
 * throat, the letter, two words and a chant with a frog. The cue list gives the times, and the
 * sections find them by name, so a renamed cue must be changed in both. The same throat pose
 * returns in the action, letter and chant parts, each time blended in around the sound.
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
import { bump, ramp } from '../../../rules/media/timing.ts';
import { impactRings } from '../../stage/effects.ts';
import type { Kit } from '../../stage/kit.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantKey, chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { around, cue, during } from '../../stage/timeline.ts';
import { ON_THE_THROAT } from './people.ts';
import { frog, log } from './props.ts';
import { storyScene } from './scene.ts';
import timing from './timing.ts';

const PHRASE = 'goes the frog,';
/**
 * The mouth, the nods and the rings all run through this list, so a try added to CUES has to be
 * added here too.
 */
const TRIES = ['g2a', 'g2b', 'g2c'];

export const STORY_END = timing.length;
export const LENGTH = 60.7;
export const SHEET = [2.5, 5.6, 8.6, 10.2, 15.5, 19.3, 25.2, 28, 34.15, 39.3, 42.7, 53.1];

/**
 * The second bed comes in at 48.8, 0.4 s before the first ends at 49.2.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 49.2, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 48.8, from: 8, dur: 12, gain: 0.22 },
];

/**
 * Times in the second part are relative to 17.2, so `nowyou` at 13.4 falls at 30.6 and the three
 * tries at 33.4, 34.1 and 34.8. Changing 17.2 moves them all, but not the section bounds below.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, {
    jump: { sfx: 'whoosh', gain: 0.5 },
    splash: { sfx: 'splash', gain: 0.6 },
    a1: { dur: 0.7 },
  }),
  ...shiftedCues(17.2, [
    ['nowyou', 13.4, { say: 'Now you! Feel your throat, and say' }],
    ['g2a', 16.2, { sound: 'g' }],
    ['g2b', 16.9, { sound: 'g' }],
    ['g2c', 17.6, { sound: 'g' }],
    ['letter', 19, { say: 'This is the letter. Watch the pen.' }],
    ['g3', 22, { sound: 'g' }],
    ['w1d', 23.8, { clip: 'phonemes/d' }],
    ['w1o', 24.6, { clip: 'phonemes/o' }],
    ['w1g', 25.4, { clip: 'phonemes/g' }],
    ['w1', 26.2, { say: 'dog' }],
    ['w2b', 28, { clip: 'phonemes/b' }],
    ['w2a', 28.8, { clip: 'phonemes/a' }],
    ['w2g', 29.6, { clip: 'phonemes/g' }],
    ['w2', 30.4, { say: 'bag' }],
    ['c1', 32.4, { sound: 'g' }],
    ['c2', 33.15, { sound: 'g' }],
    ['c3', 33.9, { sound: 'g' }],
    ['c4', 34.6, { say: PHRASE }],
    ['c5', 35.85, { sound: 'g' }],
    ['c6', 36.9, { sound: 'g' }],
    ['c7', 37.65, { sound: 'g' }],
    ['c8', 38.4, { sound: 'g' }],
    ['c9', 39.1, { say: PHRASE }],
    ['c10', 40.35, { sound: 'g' }],
  ]),
];

export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 36], {
    pose(t) {
      // The hand moves up from 31.1 to 32, so it is on the throat before the first try.
      const raised = ramp(t, cue('nowyou').at + 0.5, cue('nowyou').at + 1.4);
      return {
        mouth: TRIES.some(name => during(t, name)) ? 'u' : null,
        nod: 0.4 * Math.max(...TRIES.map(name => bump(t, cue(name).at, 0.22))),
        arms: { l: REST, r: mixPose(REST, ON_THE_THROAT, raised) },
      };
    },
    marks(t, group, ada) {
      // The throat is read on each frame, so the rings follow the nodding head and body.
      const [x, y] = ada.at('throat');
      const at: Point = [x - 30, y + 6];
      impactRings(
        group,
        t,
        TRIES.map(name => ({ at, when: cue(name).at })),
        { size: 90 },
      );
    },
  });

  // `write` reads its cue as the scene is built, so the cues must be known by then. The pen starts
  // at 36.2 + 1.3 = 37.5, ahead of the sound at 39.2.
  letterSection(kit, [36, 40.6], {
    units: [{ letters: 'g', kind: 'C' }],
    write: [cue('letter').at + 1.3, 1.6],
    pulse: 'g3',
    mouth: 'u',
    pose: (t, arms) => ({ arms: { r: mixPose(arms.r, ON_THE_THROAT, around(t, 'g3', 0.4, 0.4)) } }),
  });

  // Each unit takes the cue at the same position in `at`: "d" at 41, "o" at 41.8, "g" at 42.6,
  // then the whole word at 43.4.
  wordsSection(kit, [40.6, 49], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['d', 'o', 'g'], kinds: 'CVC', picture: 'ph-L05-dog', at: ['w1d', 'w1o', 'w1g'], blend: 'w1' },
      { units: ['b', 'a', 'g'], kinds: 'CVC', picture: 'ph-L06-bag', at: ['w2b', 'w2a', 'w2g'], blend: 'w2' },
    ],
  });

  chantSection(kit, [49, 62.2], {
    letter: 'g',
    mouth: 'u',
    hits: CHANT_HITS,
    lines: chantLines('g', PHRASE),
    x: 430,
    front(group) {
      // Added before the frog, so the frog is painted in front of the log.
      log(group).pose({ x: 860, y: 640 });
      const singer = frog(group);
      return (t, beat) => {
        // Takes the strongest bump of all the hits, so the throat swells on whichever is sounding.
        // It starts 0.02 s early, just ahead of the sound.
        const puff = Math.max(...CHANT_HITS.map(name => bump(t, cue(name).at - 0.02, 0.4)));
        singer.pose({ x: 850, y: 580, k: 1.5, puff, hop: 0.6 * beat });
      };
    },
    // The hand goes to the throat around the current hit and otherwise keeps the section's own arm
    // pose.
    pose: (t, _beat, arms) => ({
      arms: { r: mixPose(arms.r, ON_THE_THROAT, around(t, chantKey(t), 0.4, 0.3)) },
    }),
  });
}
