/*
 * Lays out the whole clip for "b", with Chidi showing the action after the story. One list of pop
 * cues at a time drives his fists, lips and the rings, so they open together. The cue table and
 * the section bounds describe the same clip seconds in two ways, and must be moved together.
 */
import {
  CHANT_HITS,
  chantLines,
  type MusicBed,
  type SceneCue,
  shiftedCues,
  storyCues,
} from '../../../rules/media/sound-stories/full-clip.ts';
import { held, ramp } from '../../../rules/media/timing.ts';
import { impactRings } from '../../stage/effects.ts';
import type { Kit } from '../../stage/kit.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantKey, chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { around, cue } from '../../stage/timeline.ts';
import { handHits, poppingArms, poppingMouth } from './popping.ts';
import { flower } from './props.ts';
import { storyScene } from './scene.ts';
import timing from './timing.ts';

const PHRASE = 'buds pop open,';
/**
 * Pops need room between them: hands are shut again 0.5 seconds after a cue, and these two are 0.9
 * apart.
 */
const ACTION_POPS = ['b4', 'b5'];

export const STORY_END = timing.length;
export const LENGTH = 59.7;
export const SHEET = [2.5, 6.2, 8.6, 11.5, 14.4, 16.38, 18.8, 24.28, 27, 34, 42.5, 52.85];

/**
 * The second bed starts 0.6 seconds before the first ends, and 48.6 + 11.1 gives LENGTH.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 49.2, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 48.6, from: 8, dur: 11.1, gain: 0.22 },
];

/**
 * Times in the second list have 17.2 added: 'nowyou' falls at 29.8, just after the story ends at
 * 29.6.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, {}),
  ...shiftedCues(17.2, [
    ['nowyou', 12.6, { say: 'Now you! Shut your fists, pop them open, and say' }],
    ['b4', 16.7, { sound: 'b' }],
    ['b5', 17.6, { sound: 'b' }],
    ['letter', 18.9, { say: 'This is the letter. Watch the pen.' }],
    ['b6', 21.9, { sound: 'b' }],
    ['w1b', 23.6, { clip: 'phonemes/b' }],
    ['w1u', 24.4, { clip: 'phonemes/u' }],
    ['w1s', 25.2, { clip: 'phonemes/s' }],
    ['w1', 26, { say: 'bus' }],
    ['w2b', 27.8, { clip: 'phonemes/b' }],
    ['w2u', 28.6, { clip: 'phonemes/u' }],
    ['w2g', 29.4, { clip: 'phonemes/g' }],
    ['w2', 30.2, { say: 'bug' }],
    ['c1', 32.2, { sound: 'b' }],
    ['c2', 32.95, { sound: 'b' }],
    ['c3', 33.7, { sound: 'b' }],
    ['c4', 34.4, { say: PHRASE }],
    ['c5', 35.55, { sound: 'b' }],
    ['c6', 36.7, { sound: 'b' }],
    ['c7', 37.45, { sound: 'b' }],
    ['c8', 38.2, { sound: 'b' }],
    ['c9', 38.9, { say: PHRASE }],
    ['c10', 40.05, { sound: 'b' }],
  ]),
];

export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 35.9], {
    who: 'chidi',
    pose(t) {
      // The fists are up by 31.6, well before the first pop at 33.9.
      const raised = ramp(t, cue('nowyou').at + 1, cue('nowyou').at + 1.8);
      return {
        mouth: poppingMouth(t, ACTION_POPS, raised),
        arms: poppingArms(t, ACTION_POPS, raised),
      };
    },
    marks(t, group, chidi) {
      // The lips ring at the cue itself, while handHits rings the hands 0.06 seconds later.
      const lips = ACTION_POPS.map(name => ({ at: chidi.at('mouth'), when: cue(name).at }));
      impactRings(group, t, [...handHits(chidi, ACTION_POPS), ...lips], { size: 110 });
    },
  });

  // Writing runs from 37.4 to 38.8 and is done 0.3 seconds before 'b6' at 39.1.
  letterSection(kit, [35.9, 40.4], {
    who: 'chidi',
    units: [{ letters: 'b', kind: 'C' }],
    write: [cue('letter').at + 1.3, 1.4],
    pulse: 'b6',
    mouth: 'o',
    pose(t) {
      // The window from 38.1 to 39.5 shuts the fists before the pop and holds them up through it.
      const raised = held(t, cue('b6').at - 1, cue('b6').at + 0.4);
      return { mouth: poppingMouth(t, ['b6'], raised), arms: poppingArms(t, ['b6'], raised) };
    },
  });

  wordsSection(kit, [40.4, 48.8], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['b', 'u', 's'], kinds: 'CVC', picture: 'ph-L05-bus', at: ['w1b', 'w1u', 'w1s'], blend: 'w1' },
      { units: ['b', 'u', 'g'], kinds: 'CVC', picture: 'ph-sb07-bug', at: ['w2b', 'w2u', 'w2g'], blend: 'w2' },
    ],
  });

  chantSection(kit, [48.8, 61.2], {
    who: 'chidi',
    letter: 'b',
    mouth: 'o',
    hits: CHANT_HITS,
    lines: chantLines('b', PHRASE),
    x: 430,
    front(group) {
      // The flowers are made once, and the returned function only poses them.
      const flowers = [flower(group, 'red'), flower(group, 'magenta')];
      return (t, beat) => {
        // The long tail of 0.9 keeps the flowers open after Chidi's hands have begun to close.
        const open = around(t, chantKey(t), 0.15, 0.9);
        for (const [index, plant] of flowers.entries())
          plant.pose({ x: 800 + 190 * index, y: 616, k: 1.4 + 0.08 * beat, open });
      };
    },
    // Raised stays at 1, so between pops the fists are shut and the lips closed on 'm'.
    pose: t => ({ mouth: poppingMouth(t, CHANT_HITS, 1), arms: poppingArms(t, CHANT_HITS, 1) }),
  });
}
