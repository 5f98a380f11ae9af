import { cycleDateLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import { checkedInDays } from '../../../rules/club/sessions/club-days.ts';
import { isPresent } from '../../../rules/model/attendance-weeks.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { Student } from '../../../rules/model/student.ts';
import { Alert } from '../../../ui/status/Alert.tsx';

interface AbsentThatDayProps {
  child: Student;
  date: string;
  sessions: readonly ClassSession[];
  /** What stores the result: `Saving the sheet`. */
  saving: string;
}

/** A sheet with a wrong date would also check the child in on that day. */
export function AbsentThatDay({ child, date, sessions, saving }: AbsentThatDayProps) {
  const day = checkedInDays(sessions).find(held => held.session_date === date);
  if (!child.active || !day || isPresent(child.student_id, day)) return null;
  return (
    <Alert tone="careful" data-testid="paper-child-absent">
      {child.display_name} is not marked present on {cycleDateLabel(date)}. Is this the date on the
      paper? {saving} marks {child.display_name} present that day.
    </Alert>
  );
}
