/*
 * Lays out the whole clip for "ai": the story, then an action to copy, the letters, two words and
 * a chant. The cue table fixes when sounds play, and the poses look the same cues up by name, so
 * picture and sound move together. Section bounds are plain clip seconds, while the later cues are
 * written relative to an offset, so a change to one has to be matched in the other.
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
import { ramp, wave } from '../../../rules/media/timing.ts';
import type { Kit } from '../../stage/kit.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantKey, chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { around, cue, during, glide } from '../../stage/timeline.ts';
import { snailPicture } from './props.ts';
import { storyScene } from './scene.ts';
import timing from './timing.ts';
import { slowWave, waveLines, wavingArm } from './waving.ts';

/**
 * Spoken in 'c4' and 'c9' and also passed to chantLines, so the voice and the chant lines keep the
 * same words.
 */
const PHRASE = 'wave hello,';

export const STORY_END = timing.length;
export const LENGTH = 59.1;
export const SHEET = [2.5, 5.6, 9, 12.4, 16.4, 19.2, 22.4, 25, 27.4, 33, 40.6, 52];

/**
 * The beds overlap from 47.4 to 47.8, which leaves no gap in the music. The second ends at 47.4 +
 * 11.7 = 59.1, which is LENGTH.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 47.8, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 47.4, from: 8, dur: 11.7, gain: 0.22 },
];

/**
 * The longer sounds still end before the next line: 'ai1' at 17.9 + 1.8 = 19.7, with 'sees' at
 * 20.2. Times in the second list have 16.6 added, so 'nowyou' falls at 29.2, just after the story
 * ends at 29.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, {
    ai1: { dur: 1.8 },
    ai1b: { dur: 1.4 },
  }),
  ...shiftedCues(16.6, [
    ['nowyou', 12.6, { say: 'Now you! Wave big and slow, and say' }],
    ['ai2', 15.6, { sound: 'ai', dur: 2 }],
    ['letter', 18.6, { say: 'Two letters, one sound.' }],
    ['ai3', 20.6, { sound: 'ai', dur: 1 }],
    ['w1r', 22.9, { clip: 'phonemes/r' }],
    ['w1ai', 23.7, { clip: 'phonemes/ai' }],
    ['w1n', 24.5, { clip: 'phonemes/n' }],
    ['w1', 25.3, { say: 'rain' }],
    ['w2s', 27, { clip: 'phonemes/s' }],
    ['w2n', 27.7, { clip: 'phonemes/n' }],
    ['w2ai', 28.4, { clip: 'phonemes/ai' }],
    ['w2l', 29.1, { clip: 'phonemes/l' }],
    ['w2', 29.9, { say: 'snail' }],
    ['c1', 31.7, { sound: 'ai', dur: 0.45 }],
    ['c2', 32.45, { sound: 'ai', dur: 0.45 }],
    ['c3', 33.2, { sound: 'ai', dur: 0.45 }],
    ['c4', 33.9, { say: PHRASE }],
    ['c5', 35.1, { sound: 'ai', dur: 0.9 }],
    ['c6', 36.3, { sound: 'ai', dur: 0.45 }],
    ['c7', 37.05, { sound: 'ai', dur: 0.45 }],
    ['c8', 37.8, { sound: 'ai', dur: 0.45 }],
    ['c9', 38.5, { say: PHRASE }],
    ['c10', 39.7, { sound: 'ai', dur: 1 }],
  ]),
];

/**
 * Some cues are looked up while the sections are being built, so the timeline must know them
 * before this runs.
 */
export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 34.9], {
    pose(t) {
      const start = cue('nowyou').at;
      return {
        mouth: glide(t, 'ai2', 'e', 'ee'),
        arms: { l: REST, r: mixPose(REST, slowWave(t), ramp(t, start + 0.6, start + 1.4)) },
      };
    },
    marks: (t, group, ada) => waveLines(group, ada, 'r', around(t, 'ai2')),
  });

  // Writing starts at 35.3 and takes 1.9 seconds, so it ends at 37.2, just as 'ai3' sounds.
  letterSection(kit, [34.9, 39], {
    units: [{ letters: 'ai', kind: 'V' }],
    write: [cue('letter').at + 0.1, 1.9],
    pulse: 'ai3',
    pose: (t, arms) => ({
      mouth: glide(t, 'ai3', 'e', 'ee'),
      arms: { r: mixPose(arms.r, slowWave(t), around(t, 'ai3', 0.4, 0.4)) },
    }),
  });

  wordsSection(kit, [39, 47.8], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['r', 'ai', 'n'], kinds: 'CVC', picture: 'ph-l09-rain', at: ['w1r', 'w1ai', 'w1n'], blend: 'w1' },
      { units: ['s', 'n', 'ai', 'l'], kinds: 'CCVC', draw: snailPicture, at: ['w2s', 'w2n', 'w2ai', 'w2l'], blend: 'w2' },
    ],
  });

  // The end lies past LENGTH, so the last frame still falls inside this section.
  chantSection(kit, [47.8, 60.6], {
    letter: 'ai',
    hits: CHANT_HITS,
    lines: chantLines('ai', PHRASE),
    x: 640,
    pose(t, _beat, arms) {
      // Between hits nothing is found and the mouth is null.
      const hit = CHANT_HITS.find(name => during(t, name));
      return {
        mouth: hit ? glide(t, hit, 'e', 'ee') : null,
        arms: { r: mixPose(arms.r, wavingArm(wave(t, 1.2)), around(t, chantKey(t))) },
      };
    },
  });
}
