import { dayNumberOf } from '../../../base/dates.ts';
import { cycleDateLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';

interface LastClubDayProps {
  date: string;
  sessions: readonly ClassSession[];
}

/** For a sheet of a day between two sessions: the date box starts with today where the child wasn't checked in. */
export function LastClubDay({ date, sessions }: LastClubDayProps) {
  const last = sessions
    .map(({ session_date }) => session_date)
    .filter(day => day <= date)
    .sort()
    .at(-1);
  // A Saturday that was held on paper or with another device may have no session here.
  if (!last || (dayNumberOf(date) - dayNumberOf(last)) % 7 === 0) return null;
  return (
    <p class="muted" data-testid="paper-last-session">
      No session that day. The last one was on {cycleDateLabel(last)}.
    </p>
  );
}
