/*
 * Joins the child, the top of the sheet and the typing into the input for building a record. The
 * date on the paper decides who sat in the seat and is passed on for finding the previous session,
 * while `entered_at` and `now` carry the time of typing.
 */
import {
  type PaperRecordInput,
  previousRealBefore,
} from '../../../rules/assessment/paper/paper-record.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import { session } from '../../../shell/session/session.ts';
import { adultInSeat, type PaperChild } from './open-paper.ts';
import type { PaperTop } from './TopOfPaper.tsx';

/** Who read with whom and when, as the top of the sheet says. Null while nobody is signed in. */
export function paperRecordInput(
  paper: PaperChild,
  { date, assessor, form_id }: PaperTop & Pick<Assessment, 'form_id'>,
  typing: { assessment_id: string; entered_at: string },
  now: string,
): PaperRecordInput | null {
  const { teacher } = session;
  if (!teacher) return null;
  const { child, cohort, assessments, teachers } = paper;
  const { assessment_id, entered_at } = typing;
  const { student_id } = child;
  const seat = assessor === 'NONE' ? null : assessor;
  // An assessor of 'NONE' leaves no seat to look up, so no teacher is found below. The record then
  // names the signed-in teacher with a null seat. A seat in which nobody is found also falls back
  // to that teacher, but keeps the seat as written.
  const seatedId = seat && adultInSeat(paper, seat, date)?.teacher_id;
  const seated = teachers.find(({ teacher_id }) => teacher_id === seatedId);
  const ref = { assessment_id, entered_at, assessed_on: date, form_id };
  return {
    assessment_id,
    cohort,
    student_id,
    device_id: '',
    teacher: { teacher_id: (seated ?? teacher).teacher_id, seat },
    assessed_on: date,
    entered_at,
    now,
    ctx: {
      current: child,
      previousSession: previousRealBefore(assessments, student_id, ref),
      config: cohort.config,
    },
  };
}
