/*
 * Counts children per placement level, taking one latest real assessment for each child and
 * setting aside those whose result has no known level.
 */
import { isOneOf } from '../../../base/fields.ts';
import { PLACEMENT_LEVELS, type PlacementLevel } from '../../model/club-constants.ts';
import type { Assessment } from './assessment-record.ts';
import { latestRealByStudent } from './latest-results.ts';

export interface LevelCounts {
  /** Every counted result has a level. */
  passed: boolean;
  /**
   * Equals the sum of `by_level` plus the length of `unleveled`.
   */
  total: number;
  by_level: Record<PlacementLevel, number>;
  unleveled: { student_id: string; assessment_id: string }[];
}

export function levelCounts(assessments: readonly Assessment[]): LevelCounts {
  const latest = [...latestRealByStudent(assessments).values()];
  // Starting each level at 0 keeps levels without children in the table and gives `++` a number to
  // raise.
  const by_level = Object.fromEntries(PLACEMENT_LEVELS.map(level => [level, 0])) as Record<
    PlacementLevel,
    number
  >;
  const unleveled: LevelCounts['unleveled'] = [];
  for (const { computed_result, student_id, assessment_id } of latest) {
    const level = computed_result?.assigned_level;
    if (isPlacementLevel(level)) by_level[level]++;
    else unleveled.push({ student_id, assessment_id });
  }
  return { passed: unleveled.length === 0, total: latest.length, by_level, unleveled };
}

export function isPlacementLevel(value: unknown): value is PlacementLevel {
  return isOneOf(PLACEMENT_LEVELS, value);
}
