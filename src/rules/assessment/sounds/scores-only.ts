import { countedWeeks, inWeekRange, type WeekRange } from '../../course/calendar/club-cycles.ts';
import type { Cohort } from '../../model/club-config.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { isRealAssessment } from '../placement/latest-results.ts';

const HOW_TO_COUNT =
  'To count them, save a backup file there (Data › Export › Everything) and import it on this device.';

/** A placement whose letter sounds another device kept: results travel as scores. */
function isScoresOnly(record: Assessment): boolean {
  return isRealAssessment(record) && !record.has_marks && Boolean(record.subtasks.letter_sounds);
}

/** Whether the letters of a placement of the present cycle are missing. `own` are the child's assessments. */
export function hasSoundsElsewhere(
  own: readonly Assessment[],
  { config, start_date }: Pick<Cohort, 'config' | 'start_date'>,
  today: string,
): boolean {
  const weeks = countedWeeks(config, weekNumberOf(today, start_date));
  return placementsElsewhere(own, weeks).length > 0;
}

/** The child of each placement in these weeks whose letters only another device has. */
export function placementsElsewhere(
  assessments: readonly Assessment[],
  range: WeekRange | null,
): string[] {
  return assessments
    .filter(record => isScoresOnly(record) && inWeekRange(record.week_number, range))
    .map(({ student_id }) => student_id);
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
