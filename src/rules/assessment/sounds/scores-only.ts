import { groupedBy } from '../../../base/grouped-by.ts';
import { countedWeeks, inWeekRange, type WeekRange } from '../../course/calendar/club-cycles.ts';
import type { Cohort } from '../../model/club-config.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { isRealAssessment } from '../placement/latest-results.ts';
import { assessedElsewhereOn } from '../placement/newest-result.ts';

const HOW_TO_COUNT =
  'To count them, save a backup file there (Data › Export › Everything) and import it on this device.';

/** A placement whose letter sounds another device kept: results travel as scores. */
export function isScoresOnly(record: Assessment): boolean {
  return isRealAssessment(record) && !record.has_marks && Boolean(record.subtasks.letter_sounds);
}

/**
 * Whether another device knows more than this one of a child's sounds in the present cycle. `own` are the child's
 * assessments.
 */
export function hasSoundsElsewhere(
  child: Student,
  own: readonly Assessment[],
  { config, start_date }: Pick<Cohort, 'config' | 'start_date'>,
  today: string,
): boolean {
  const weeks = countedWeeks(config, weekNumberOf(today, start_date));
  const isHere = own.some(record => isScoresOnly(record) && inWeekRange(record.week_number, weeks));
  return isHere || isMissingIn(weeks, start_date, child, own);
}

function isMissingIn(
  weeks: WeekRange | null,
  startDate: string,
  ...ofChild: Parameters<typeof assessedElsewhereOn>
): boolean {
  const day = assessedElsewhereOn(...ofChild);
  return day !== null && inWeekRange(weekNumberOf(day, startDate), weeks);
}

/** The child of each placement in these weeks whose letters only another device has. */
export function placementsElsewhere(
  children: readonly Student[],
  assessments: readonly Assessment[],
  range: WeekRange | null,
  startDate: string,
): string[] {
  const ofWeeks = assessments.filter(record => inWeekRange(record.week_number, range));
  const resultsOf = groupedBy(assessments, record => record.student_id);
  const unsent = children.filter(
    child =>
      child.active && isMissingIn(range, startDate, child, resultsOf.get(child.student_id) ?? []),
  );
  return [...ofWeeks.filter(isScoresOnly), ...unsent].map(({ student_id }) => student_id);
}

/** For such a child: "no weak sounds" would be untrue here. */
export const SOUNDS_ELSEWHERE_TEXT = `Not known here: the letters of a placement on another device. ${HOW_TO_COUNT}`;

/** Why a child who was scored in class can have no result for any sound. */
export const OTHER_SCORES_TEXT =
  'Other class scores, such as blending or grammar, are in the child’s record.';

/** Why such placements are missing among the sounds, and how they get there. */
export function scoresOnlyText(placements: number): string {
  return `Not counted here: placements on other devices (${placements}). Their sound results stayed there. ${HOW_TO_COUNT}`;
}
