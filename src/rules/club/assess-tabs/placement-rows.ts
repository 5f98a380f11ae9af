/*
 * Builds what the placement tab shows: the line and button for one picked child, and the rows of
 * the newest results. Both entry points read the records through newestResults, which keeps only
 * real assessments with a computed result and sorts them, so the first one found for a child is
 * taken as the latest. Nothing is kept between calls, and the current day comes in as a parameter.
 */
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { compareAssessments, isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { assessedElsewhereOn } from '../../assessment/placement/newest-result.ts';
import { FORM_LABELS } from '../../assessment/placement/placement-cards.ts';
import {
  nextPlacementForm,
  type PlacementResult,
} from '../../assessment/placement/placement-result.ts';
import type { PlacementFormId, Seat } from '../../model/club-constants.ts';
import { bandOf, fullLevelName } from '../../model/levels.ts';
import { seatLabel } from '../../model/seats.ts';
import { LEVEL_LABELS, type Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { teamOfStudent } from '../classes/team-members.ts';
import { isSettledSince } from '../move-up/move-up-advice.ts';
import type { PickInfo } from './child-pick.ts';
import { daysAgo } from './tab-dates.ts';

// A big assessment gives a reading level too, and so counts as a placement here.

export interface PlacementRow {
  id: string;
  big: boolean;
  student: Student;
  team: Team | null;
  on: string;
  /** The adult's name, else the seat; empty when neither is known. */
  by: string;
  /**
   * The label of the form, whereas PickInfo carries the form's id.
   */
  form: string;
  reading: string;
  level: string;
  /**
   * 'Move up?' can stand only on a child's latest result; 'Watch' follows a flag of the child and
   * so can stand on older rows too.
   */
  hint: 'Move up?' | 'Watch' | null;
}

/**
 * A record that newestResults has let through, so the helpers below read computed_result without a
 * null check.
 */
type Result = Assessment & { computed_result: PlacementResult };

export function placementPick(
  child: Student,
  assessments: readonly Assessment[],
  deviceLastForm: PlacementFormId | null | undefined,
  today: string,
): PickInfo {
  const form = nextPlacementForm(child.last_form_used, deviceLastForm);
  const label = FORM_LABELS[form];
  const own = newestResults(assessments, id => id === child.student_id);
  const last = lastPlacement(child, own, today);
  const text = last ? `${last}. Next: ${label}.` : `Never placed. Starts with ${label}.`;
  return { text, form, button: `Start placement · ${label}` };
}

/**
 * Null when the child has neither a date from elsewhere nor a result in `own`; the caller then
 * says "Never placed".
 */
function lastPlacement(child: Student, own: readonly Result[], today: string): string | null {
  // A date from elsewhere goes before the records in `own`. The level then comes from the child's
  // own record, and no form is named.
  const elsewhere = assessedElsewhereOn(child, own);
  if (elsewhere) {
    return `Last placement ${daysAgo(elsewhere, today)} · ${LEVEL_LABELS[child.current_level]}`;
  }
  const [last] = own;
  if (!last) return null;
  const form = FORM_LABELS[last.form_id];
  return `Last placement ${daysAgo(last.assessed_on, today)} · ${readingOf(last)} · ${form}`;
}

/** The newest results, also of children who have left since. */
export function recentPlacements(input: {
  assessments: readonly Assessment[];
  students: readonly Student[];
  teams: readonly Team[];
  teachers: readonly { teacher_id: string; display_name: string; seat: Seat | null }[];
  n?: number;
}): PlacementRow[] {
  const { assessments, teams, teachers, n = 10 } = input;
  const children = new Map(input.students.map(child => [child.student_id, child]));
  // The cut comes after the filter, so results of unknown children take no places: of 12 results
  // with 2 unknown, the other 10 are all shown.
  const newest = newestResults(assessments, id => children.has(id)).slice(0, n);
  return newest.map(result => {
    // Cannot be missing, because the filter above let through only ids that are in the map.
    const student = children.get(result.student_id)!;
    // The list is newest first, so the first match is the child's latest result. It is in the cut
    // list whenever an older one of the same child is.
    const latest = newest.find(({ student_id }) => student_id === result.student_id);
    // A paper sheet may have the id of whoever typed it in, with the seat of the adult who marked it.
    const adult = teachers.find(
      ({ teacher_id, seat }) =>
        teacher_id === result.assessor_teacher_id &&
        (result.source === 'APP' || seat === result.assessor_seat),
    );
    return {
      id: result.assessment_id,
      big: result.wave !== undefined,
      student,
      team: teamOfStudent(student, teams),
      on: result.assessed_on,
      by: adult?.display_name ?? (result.assessor_seat ? seatLabel(result.assessor_seat) : ''),
      form: FORM_LABELS[result.form_id],
      reading: readingOf(result),
      level: fullLevelName(bandOf(result.computed_result) ?? ''),
      hint: hintOf(result, student, result === latest),
    };
  });
}

function newestResults(
  assessments: readonly Assessment[],
  isWanted: (studentId: string) => boolean,
): Result[] {
  const isResult = (record: Assessment): record is Result =>
    isWanted(record.student_id) && isRealAssessment(record) && record.computed_result !== null;
  // The filter makes a new array, so the sort leaves the caller's records in their order. Callers
  // count on the newest coming first.
  return assessments.filter(isResult).sort(compareAssessments);
}

function readingOf({ computed_result }: Result): string {
  return LEVEL_LABELS[computed_result.assigned_level];
}

function hintOf(result: Result, child: Student, isLatest: boolean): PlacementRow['hint'] {
  const isEligible = isLatest && result.computed_result.promotion_eligible;
  // Goes before the watch flag, so a flagged child whose latest result is eligible shows 'Move
  // up?'. Once the move is settled, the same row falls back to 'Watch' or to nothing.
  if (isEligible && !isSettledSince(child, result)) return 'Move up?';
  return child.active_flags.includes('FLAG_PROMOTION_WATCH') ? 'Watch' : null;
}
