import { cycleDateLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';

interface LastClubDayProps {
  date: string;
  sessions: readonly ClassSession[];
}

/** Saturday's sheets are typed in on Monday, and the date box starts with that day on each of them. */
export function LastClubDay({ date, sessions }: LastClubDayProps) {
  const days = sessions.map(({ session_date }) => session_date).filter(day => day <= date);
  const last = days.sort().at(-1);
  if (!last || last === date) return null;
  return (
    <p class="muted" data-testid="paper-last-session">
      No session that day. The last one was on {cycleDateLabel(last)}.
    </p>
  );
}
