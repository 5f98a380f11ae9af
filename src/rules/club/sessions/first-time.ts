import { lastAssessedOn } from '../../assessment/placement/newest-result.ts';
import { isFirstTime } from '../../course/buddies/returnees.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';

/** Whether the child has never come before. A phone has the last sessions only, but knows who was assessed earlier. */
export function isNewcomer(
  child: Pick<Student, 'student_id' | 'last_assessed_at' | 'last_sheet'>,
  session: ClassSession,
  sessions: readonly ClassSession[],
): boolean {
  const assessedOn = lastAssessedOn(child);
  const cameBefore = assessedOn !== null && assessedOn < session.session_date;
  return !cameBefore && isFirstTime(child.student_id, session, sessions);
}
