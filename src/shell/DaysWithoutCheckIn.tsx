import { localDate } from '../base/dates.ts';
import { listText } from '../base/figure-text.ts';
import { daysWithoutCheckIn } from '../rules/club/run/days-without-check-in.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import { sessionLabel } from '../rules/model/session-label.ts';
import { Alert } from '../ui/status/Alert.tsx';
import { isTouchDevice } from './device.ts';
import { Link } from './routing/Link.tsx';
import { href } from './routing/router.ts';

/** Some clubs only plan and print, and never check in. */
const MOST_NAMED = 3;

interface Props {
  session: ClassSession;
  sessions: readonly ClassSession[];
}

/** Their lessons count as taught: where this shows, the adults see those that come next. */
export function DaysWithoutCheckIn({ session, sessions }: Props) {
  // A phone may not have heard of the laptop's check-in.
  if (session.ended_at || isTouchDevice()) return null;
  const days = daysWithoutCheckIn(session, sessions, localDate()).slice(-MOST_NAMED);
  const [first] = days;
  if (!first) return null;
  return (
    <Alert tone="careful" data-testid="days-without-check-in">
      Nobody was checked in on {listText(days.map(sessionLabel))}, but the planned lessons count as
      taught. The club didn’t meet? Delete {days.length === 1 ? 'that session' : 'those sessions'}{' '}
      in <Link href={href('/sessions', { id: first.class_session_id })}>Teach › Sessions</Link>: the
      lessons then come now.
    </Alert>
  );
}
