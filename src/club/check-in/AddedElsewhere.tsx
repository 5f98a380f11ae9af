import { childrenText } from '../../base/figure-text.ts';
import { clubDays } from '../../rules/club/sessions/club-days.ts';
import { lastSessionBefore } from '../../rules/club/sessions/session-days.ts';
import { presentIds } from '../../rules/model/attendance-weeks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { Alert } from '../../ui/status/Alert.tsx';

interface Props {
  session: ClassSession;
  sessions: readonly ClassSession[];
  students: readonly Student[];
}

/**
 * Results bring a new child's mark, but only the children's list brings the child. Whoever misses one of the last club
 * day would add it again.
 */
export function AddedElsewhere({ session, sessions, students }: Props) {
  const known = new Set(students.map(child => child.student_id));
  const before = lastSessionBefore(clubDays(sessions), session.session_date, session);
  const came = [session, before].flatMap(day => (day ? [...presentIds(day)] : []));
  const missing = new Set(came.filter(id => !known.has(id))).size;
  if (missing === 0) return null;
  return (
    <Alert tone="careful" data-testid="added-elsewhere">
      {childrenText(missing)} checked in on another device, but not on the list here yet. On that
      device, open Data › Export and send the children’s list.
    </Alert>
  );
}
