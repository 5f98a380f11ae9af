/*
 * Lines up a whole clip about one sound: the story first, then an action to copy, the letter, two
 * words and a chant. CUES holds the sounds of the entire clip, and the sections find their moments
 * in it by cue name, so names and times here have to agree with the section calls below. Each
 * section's span starts where the one before it ends, with the first of them starting at the
 * story's length.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import {
  CHANT_HITS,
  chantLines,
  type MusicBed,
  type SceneCue,
  shiftedCues,
  storyCues,
} from '../../../rules/media/sound-stories/full-clip.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import type { Kit } from '../../stage/kit.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { rect } from '../../stage/shapes.ts';
import { C, el, place } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { nodAt, nodMarks } from './nod.ts';
import { QUESTIONS, questionCard } from './question-cards.ts';
import { storyScene } from './scene.ts';
import timing from './timing.ts';

/**
 * Used for the spoken cues c4 and c9 and for the chant's lines, so that voice and text stay the
 * same.
 */
const PHRASE = 'nod your head,';
const NODS = ['a1', 'a2', 'a3'];

export const STORY_END = timing.length;
export const LENGTH = 56;
export const SHEET = [1.8, 4.7, 8, 10.5, 14, 16.2, 18.6, 20.7, 24, 30.4, 43.8, 49.1];

/**
 * The second bed comes in at 44.6, 0.4 s before the first one ends at 45, and runs to 44.6 + 11.4
 * = 56, which is LENGTH.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 45, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 44.6, from: 8, dur: 11.4, gain: 0.22 },
];

/**
 * Times in the second list are moved on by 13 s: 'letter' at 19.8 is heard at 32.8, just after its
 * section opens at 32.6. If a section's span moves, its cues have to move with it.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, { d1: { dur: 0.7 }, d2: { dur: 0.7 }, d3: { dur: 0.7 } }),
  ...shiftedCues(13, [
    ['nowyou', 12.8, { say: 'Now you! Put your tongue behind your teeth, nod, and say' }],
    ['a1', 17.3, { sound: 'd' }],
    ['a2', 17.95, { sound: 'd' }],
    ['a3', 18.6, { sound: 'd' }],
    ['letter', 19.8, { say: 'This is the letter. Watch the pen.' }],
    ['d4', 22, { sound: 'd' }],
    ['w1d', 24, { clip: 'phonemes/d' }],
    ['w1o', 24.8, { clip: 'phonemes/o' }],
    ['w1g', 25.6, { clip: 'phonemes/g' }],
    ['w1', 26.4, { say: 'dog' }],
    ['w2d', 28.2, { clip: 'phonemes/d' }],
    ['w2a', 29, { clip: 'phonemes/a' }],
    ['w2d2', 29.8, { clip: 'phonemes/d' }],
    ['w2', 30.6, { say: 'dad' }],
    ['c1', 32.6, { sound: 'd' }],
    ['c2', 33.35, { sound: 'd' }],
    ['c3', 34.1, { sound: 'd' }],
    ['c4', 34.8, { say: PHRASE }],
    ['c5', 36, { sound: 'd' }],
    ['c6', 37.4, { sound: 'd' }],
    ['c7', 38.15, { sound: 'd' }],
    ['c8', 38.9, { sound: 'd' }],
    ['c9', 39.6, { say: PHRASE }],
    ['c10', 40.8, { sound: 'd' }],
  ]),
];

export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 32.6], {
    who: 'chika',
    // The mouth takes the shape of the sound from 25.8 + 1.5 = 27.3, while the instruction is
    // given, and keeps it until 0.4 s after the last nod's sound.
    pose: t => ({
      mouth: t >= cue('nowyou').at + 1.5 && t <= cue('a3').end + 0.4 ? 'l' : 'smile',
      nod: nodAt(t, NODS),
      arms: { l: REST, r: REST },
    }),
    marks(t, group, chika) {
      const [x, y] = chika.at('headSide');
      nodMarks(group, t, [x + 50, y + 40], NODS, 2.6);
    },
  });

  // Writing starts at 32.8 + 1 = 33.8 and takes 1.4 s, so d4, heard at 35, falls near the end of
  // the stroke.
  letterSection(kit, [32.6, 36.5], {
    who: 'chika',
    units: [{ letters: 'd', kind: 'C' }],
    write: [cue('letter').at + 1, 1.4],
    pulse: 'd4',
    mouth: 'l',
    pose: t => ({ nod: nodAt(t, ['d4']) }),
  });

  // The three phoneme cues of a word are 0.8 s apart, and the blend follows 0.8 s after the last:
  // 37, 37.8, 38.6 and 39.4 for 'dog'.
  wordsSection(kit, [36.5, 45], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['d', 'o', 'g'], kinds: 'CVC', picture: 'ph-L05-dog', at: ['w1d', 'w1o', 'w1g'], blend: 'w1' },
      { units: ['d', 'a', 'd'], kinds: 'CVC', draw: dadPicture, at: ['w2d', 'w2a', 'w2d2'], blend: 'w2' },
    ],
  });

  chantSection(kit, [45, 57], {
    who: 'chika',
    letter: 'd',
    mouth: 'l',
    hits: CHANT_HITS,
    lines: chantLines('d', PHRASE),
    front(group) {
      const cards = QUESTIONS.map(({ kind }) => questionCard(group, kind).g);
      // The arrows need a group of their own, because nodMarks empties the group it is given and
      // would wipe out the cards.
      const marks = el(group, 'g');
      return (t, beat) => {
        // The cards stand 150 apart from x 820. On a full beat the second one hops 12 and the
        // others 7.2.
        for (const [index, card] of cards.entries()) {
          place(card, 820 + 150 * index, 360 - (index === 1 ? 12 : 7.2) * beat, 1.35);
        }
        nodMarks(marks, t, [564.3, 251 - 20 * beat], CHANT_HITS, 2.2);
      };
    },
    pose: t => ({ nod: nodAt(t, CHANT_HITS), headTilt: 0 }),
  });
}

/**
 * Papa's y is the top edge of the ground strip, and x 260 is its middle (70 + 380 / 2).
 */
function dadPicture(group: Element): void {
  rect(group, [70, 358, 380, 8, 4], C.yard);
  const waving = { a: 125, b: -35, hand: 'open' } as const;
  makeCharacter(group, 'papa').pose({ x: 260, y: 358, k: 1.65, arms: { l: REST, r: waving } });
}
