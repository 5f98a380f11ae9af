import { groupedBy } from '../../../base/grouped-by.ts';
import { childrenOnRoll, expectedAt, wasExpectedBy } from '../../club/sessions/attendance.ts';
import { attendanceOfWeek } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';

/**
 * Tells whether a child who is back after a pause was on the list in an earlier week in which it has no mark. Only
 * its last return is stored, so the check-ins tell of the pauses before: the child was away where it alone has no
 * mark, and in the weeks without a check-in beside those.
 */
export function listBeforeReturn(
  students: readonly Student[],
  sessions: readonly ClassSession[],
): (child: Student, week: number, ends: string) => boolean {
  const returns = students.flatMap(({ back_since = [] }) => back_since).sort();
  const lastReturn = returns.at(-1) ?? '';
  const weeks = [...groupedBy(sessions, session => session.week_number)]
    .filter(([, held]) => held.every(({ session_date }) => session_date < lastReturn))
    .map(([week, held]) => {
      const marks = attendanceOfWeek(held);
      const isWhole =
        marks.size > 0 &&
        childrenOnRoll(held, students).every(child => marks.has(child.student_id));
      return { week, held, marks, isWhole, expected: held.map(expectedAt) };
    })
    .sort((a, b) => a.week - b.week);

  return ({ student_id: id, created_at, back_since = '' }, week, ends) => {
    if (!wasExpectedBy({ created_at }, ends)) return false;
    const telling = weeks.filter(
      ({ held, marks, isWhole, expected }) =>
        held.every(({ session_date }) => session_date < back_since) &&
        (marks.has(id) || (isWhole && expected.some(wasExpected => wasExpected({ created_at })))),
    );
    const before = telling.findLast(other => other.week < week);
    const next = telling.find(other => other.week >= week);
    return next !== undefined && [before, next].every(other => other?.marks.has(id) ?? true);
  };
}
