import { localDateOf } from '../../../base/dates.ts';
import { twoDigits } from '../../../base/figure-text.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import {
  compareAssessments,
  isRealAssessment,
  lastOfEachDay,
} from '../../assessment/placement/latest-results.ts';
import type { PlacementLevel } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { levelsGained } from '../levels-gained.ts';

/** The fixed points after a child's entry. */
export const PROGRESS_MONTHS = [6, 12] as const;
export type ProgressPoint = (typeof PROGRESS_MONTHS)[number] | 'now';

interface Placed {
  level: PlacementLevel;
  on: string;
}

/** A child's levels since it joined; undefined where it had none, or the point is still to come. */
export interface LevelProgress {
  entry_date: string | null;
  first: Placed | undefined;
  at: Record<ProgressPoint, Placed | undefined>;
}

export function levelProgress(
  child: Pick<Student, 'created_at'>,
  ownAssessments: readonly Assessment[],
  today: string,
): LevelProgress {
  const results = ownAssessments
    .filter(record => isRealAssessment(record) && record.computed_result)
    .sort(compareAssessments);
  const newestFirst = lastOfEachDay(results).map(({ computed_result, assessed_on }) => ({
    level: computed_result!.assigned_level,
    on: assessed_on,
  }));
  const entry_date = localDateOf(child.created_at);
  const after = (months: number) => {
    const point = entry_date && addMonths(entry_date, months);
    return point && point <= today ? newestFirst.find(({ on }) => on <= point) : undefined;
  };
  return {
    entry_date,
    first: newestFirst.at(-1),
    at: { 6: after(6), 12: after(12), now: newestFirst[0] },
  };
}

/** Levels gained since the first placement. */
export function gainAt({ first, at }: LevelProgress, point: ProgressPoint): number | null {
  const later = at[point];
  return first && later ? levelsGained(first.level, later.level) : null;
}

/** The same day of a later month, or that month's last day when it is shorter. */
export function addMonths(day: string, months: number): string {
  const [year, month, dayOfMonth] = day.split('-').map(Number) as [number, number, number];
  const count = year * 12 + (month - 1) + months;
  const [newYear, newMonth] = [Math.floor(count / 12), (count % 12) + 1];
  // Day 0 of a month is the last day of the month before, and `Date` counts months from 0.
  const lastDay = new Date(Date.UTC(newYear, newMonth, 0)).getUTCDate();
  return `${newYear}-${twoDigits(newMonth)}-${twoDigits(Math.min(dayOfMonth, lastDay))}`;
}
