import { isOneOf } from '../../../base/fields.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { PhonicsTeam } from '../../model/club-constants.ts';
import { phonicsPlanOf, phonicsWeek } from '../words/phonics-weeks.ts';

/** The weekly phonics lessons: an introduction, then four weeks for each group of sounds. */
export type LessonUnit = 'INTRO' | `G${1 | 2 | 3 | 4 | 5 | 6 | 7}W${1 | 2 | 3 | 4}`;

const GROUPS = [1, 2, 3, 4, 5, 6, 7] as const;

export const LESSON_UNITS: readonly LessonUnit[] = [
  'INTRO',
  ...GROUPS.flatMap((g): LessonUnit[] => [`G${g}W1`, `G${g}W2`, `G${g}W3`, `G${g}W4`]),
];

export interface UnitLesson {
  readonly unit: LessonUnit;
  /** Counts the team's lessons; the introduction is its first. */
  readonly lesson_number: number;
}

export function isLessonUnit(value: unknown): value is LessonUnit {
  return isOneOf(LESSON_UNITS, value);
}

/** The place in teaching order; -1 for a text that is no unit. */
export function unitIndex(unit: string): number {
  return (LESSON_UNITS as readonly string[]).indexOf(unit);
}

/** The fourth week of a group reviews it and teaches nothing new. */
export function isReviewUnit(unit: LessonUnit): boolean {
  return unit.endsWith('W4');
}

/** What a phonics team takes in a club week; null outside its course. */
export function unitForWeek(
  config: Pick<ClubConfig, 'phonics_plan'> | null | undefined,
  team: PhonicsTeam,
  week: number,
): UnitLesson | null {
  const start = phonicsPlanOf(config)[team];
  if (!start) return null;
  const offset = week - start.start_week;
  const lesson_number = offset + 2;
  if (offset === -1) return { unit: 'INTRO', lesson_number };
  const { status, jolly_group } = phonicsWeek(start, week);
  if (status !== 'TEACHING' && status !== 'REVIEW') return null;
  return { unit: `G${jolly_group}W${(offset % 4) + 1}` as LessonUnit, lesson_number };
}

export function lessonRecordFor<Lesson extends { readonly unit: LessonUnit }>(
  records: readonly Lesson[],
  config: Pick<ClubConfig, 'phonics_plan'> | null | undefined,
  team: PhonicsTeam,
  week: number,
): Lesson | null {
  const unit = unitForWeek(config, team, week)?.unit;
  return records.find(record => record.unit === unit) ?? null;
}
