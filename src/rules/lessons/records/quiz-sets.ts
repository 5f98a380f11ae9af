import { seededRandom, seededShuffle } from '../../../base/seeded-random.ts';
import { isReviewUnit, type LessonUnit, unitIndex } from '../../course/weekly/lesson-units.ts';
import { phonicsWeek } from '../../course/words/phonics-weeks.ts';
import type { LessonRecord } from './lesson-record.ts';
import type { QuizItem } from './quiz-items.ts';

/** The questions of one quiz: those that an adult chose, else those that the seed picks. */
export interface QuizSet {
  readonly seed: number;
  readonly size: number;
  readonly item_ids: readonly string[] | null;
}

export type QuizBank = Pick<LessonRecord, 'unit' | 'quiz_bank'>;

export const DEFAULT_QUIZ_SET: QuizSet = { seed: 0, size: 5, item_ids: null };

const SHARE_OF_THIS_WEEK = 0.6;

export function quizItemsOf(pack: QuizBank | null, { seed, size, item_ids }: QuizSet): QuizItem[] {
  if (!pack) return [];
  const chosen = bankItems(pack, item_ids ?? []);
  return chosen.length > 0 ? chosen : pickQuizItems(pack, size, seed);
}

/** In the order of the ids; an id of another bank is left out. */
export function bankItems(
  { quiz_bank }: Pick<QuizBank, 'quiz_bank'>,
  ids: readonly string[],
): QuizItem[] {
  return ids.flatMap(id => quiz_bank.find(item => item.quiz_item_id === id) ?? []);
}

/**
 * The week's own items, then spaced ones; fewer than `size` when one kind runs short. Phones and the
 * big screen each pick by the seed, so the order of the draws must not change.
 */
export function pickQuizItems(
  record: QuizBank,
  size = DEFAULT_QUIZ_SET.size,
  seed = DEFAULT_QUIZ_SET.seed,
): QuizItem[] {
  const random = seededRandom(seed);
  const draw = (spaced: boolean, count: number) => {
    const pool = record.quiz_bank.filter(item => isSpacedItem(record, item) === spaced);
    return seededShuffle(pool, random).slice(0, count);
  };
  const current = currentShare(record.unit, size);
  return [...draw(false, current), ...draw(true, size - current)];
}

/** A spaced item comes back from an earlier unit. */
export function isSpacedItem(
  record: Pick<LessonRecord, 'unit'>,
  item: Pick<QuizItem, 'source_unit'>,
): boolean {
  return unitIndex(item.source_unit) < unitIndex(record.unit);
}

function currentShare(unit: LessonUnit, size: number): number {
  if (isReviewUnit(unit)) return 0;
  const { mastered } = phonicsWeek({ start_week: 1, start_jolly_group: 1 }, unitIndex(unit));
  return mastered.length === 0 ? size : Math.round(SHARE_OF_THIS_WEEK * size);
}
