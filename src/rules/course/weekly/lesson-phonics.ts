import { JOLLY_GROUPS } from '../words/phonemes.ts';
import type { LessonPhonics } from './lesson-skills.ts';
import { LESSON_UNITS, type LessonUnit } from './lesson-units.ts';

/*
 * What each weekly lesson teaches. A word uses only sounds taught by then. The seventh group has no
 * lessons of its own yet, nor has the review of the sixth.
 */

type Row = readonly [unit: LessonUnit, blend: string, boxes: string, tricky?: string];

const ROWS: readonly Row[] = [
  ['INTRO', '', ''],
  ['G1W1', '', ''],
  ['G1W2', 'at it sat sit', 'sat it'],
  ['G1W3', 'pin tin pan nap tap snap', 'pin tin ant'],
  ['G1W4', 'sat pin tap nap spin', 'pan sit tip'],
  ['G2W1', 'cap cat pen ten neck', 'kit net sent'],
  ['G2W2', 'hen hat hip rat press', 'hit rip rest'],
  ['G2W3', 'dad map red men mend desk', 'mat had hand'],
  ['G2W4', 'cat hen red kick skip', 'map neck sand'],
  ['G3W1', 'pot hot dog top pig stop', 'hop dig pond'],
  ['G3W2', 'duck sun cup leg mud lost', 'run lid lamp'],
  ['G3W3', 'bus bag bed fan gift frog', 'fun big soft'],
  ['G3W4', 'mop rug bin stop lost', 'bag mud dust'],
  ['G4W1', 'rain tail snail jam jug train', 'nail jet jump'],
  ['G4W2', 'goat road boat pie tie float', 'coat toad soap'],
  ['G4W3', 'seed feet tree corn fork sleep', 'bee horn storm'],
  ['G4W4', 'boat rain feet storm jump', 'road sail green'],
  ['G5W1', 'bee zip buzz web twin swim', 'win wet west'],
  ['G5W2', 'van vet ring song king bring', 'wing long vest'],
  ['G5W3', 'moon book good food look spoon', 'room foot cool'],
  ['G5W4', 'swing song zoo van good', 'wing moon west'],
  ['G6W1', 'yes yam six box fox next', 'mix wax yell'],
  ['G6W2', 'fish shop ship chip sheep fresh', 'chop wish bench', 'I the he'],
  ['G6W3', 'thin thick this that cloth three', 'with thing teeth', 'she me we'],
];

export const LESSON_PHONICS: readonly LessonPhonics[] = ROWS.map(
  ([unit, blend, boxes, tricky = '']) => ({
    unit,
    ...soundsOf(unit),
    phonics_steps: {
      blend_words: wordsOf(blend),
      elkonin_words: wordsOf(boxes),
      tricky_words: wordsOf(tricky),
    },
  }),
);

/** The unit that a sound belongs to, though the seventh group has no lessons yet. */
export function unitOfSound(sound: string): LessonUnit {
  const place = JOLLY_GROUPS.flat().indexOf(sound);
  return LESSON_UNITS[1 + 4 * Math.floor(place / 6) + Math.floor((place % 6) / 2)]!;
}

/** The review at the end of a unit's group. */
export function reviewUnitOf(unit: LessonUnit): LessonUnit {
  return `${unit.slice(0, 2)}W4` as LessonUnit;
}

/** Two new sounds a week; the fourth week reviews all six of the group. */
function soundsOf(unit: LessonUnit): Pick<LessonPhonics, 'new_phonemes' | 'review_phonemes'> {
  if (unit === 'INTRO') return { new_phonemes: [], review_phonemes: [] };
  const group = Number(unit[1]) - 1;
  const week = Number(unit[3]) - 1;
  if (week === 3) return { new_phonemes: [], review_phonemes: JOLLY_GROUPS[group]! };
  const taught = JOLLY_GROUPS.flat();
  const first = group * 6 + week * 2;
  return {
    new_phonemes: taught.slice(first, first + 2),
    review_phonemes: taught.slice(Math.max(0, first - 2), first),
  };
}

function wordsOf(text: string): string[] {
  return text.split(' ').filter(Boolean);
}
