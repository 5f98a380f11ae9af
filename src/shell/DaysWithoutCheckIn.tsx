/*
 * Warns, before a session begins, that an earlier day has no check-in, and says what that does to
 * the lessons. The rules pick out the days in question; a day whose attendance must be marked
 * first wins over one that could be deleted, and at most one notice is drawn. A question about
 * test sheets not yet typed in can be added to either. Nothing is stored here: the links lead to
 * the session where the user acts.
 */
import { localDate } from '../base/dates.ts';
import { loadDaysAfterLeftovers } from '../data/club/lessons-on-paper.ts';
import { enabledTests } from '../rules/assessment/hub/assessment-blocks.ts';
import { lastAssessedOn } from '../rules/assessment/placement/newest-result.ts';
import {
  daysWithoutCheckIn,
  dayToMarkFirst,
  hasLessonsInTurn,
} from '../rules/club/run/days-without-check-in.ts';
import { hasRunOnItsDay } from '../rules/club/run/rehearsal.ts';
import { CORRECT_START_DATE, isFirstDay } from '../rules/club/sessions/start-date.ts';
import { hasAnybodyCome } from '../rules/model/check-in.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import { sessionLabel } from '../rules/model/session-label.ts';
import type { Student } from '../rules/model/student.ts';
import { Alert } from '../ui/status/Alert.tsx';
import { isTouchDevice } from './device.ts';
import { Link } from './routing/Link.tsx';
import { href } from './routing/router.ts';
import { useRecords } from './use-records.ts';

interface Props {
  session: ClassSession;
  sessions: readonly ClassSession[];
  students: readonly Student[];
}

/**
 * A session without a plan counts as one without tests.
 */
const hadTests = ({ club_plan: plan }: ClassSession) => enabledTests(plan?.blocks ?? []).length > 0;

/** Asks about the last one only: once it is deleted, the one before follows. Some clubs never check in. */
export function DaysWithoutCheckIn({ session, sessions, students }: Props) {
  const today = localDate();
  // Stands before the early return because hooks must run in the same order on every render.
  const afterLeftovers = useRecords(() => loadDaysAfterLeftovers(sessions), [sessions]).value;
  // The lessons of a day that has begun no longer change.
  const hasBegun = session.ended_at || session.session_date < today || hasRunOnItsDay(session);
  // A phone may not have heard of the laptop's check-in.
  if (hasBegun || isTouchDevice()) return null;
  const days = daysWithoutCheckIn(session, sessions, today, afterLeftovers);
  const last = days.at(-1);
  const unmarked = dayToMarkFirst(session, sessions, today);
  // One child with a result from that day or later is enough. A child never tested counts as an
  // empty text, which sorts before any date.
  const isReadSince = (date: string) =>
    students.some(child => (lastAssessedOn(child) ?? '') >= date);
  // The sheets of an earlier day may wait, too. Of the last one only some may be typed in.
  const tested = days.findLast(
    day => hadTests(day) && ((day === last && !unmarked) || !isReadSince(day.session_date)),
  );
  // Stays undefined when no day qualifies, and then adds nothing to the notice.
  const typeInSheets =
    tested &&
    ` Tests on paper on ${sessionLabel(tested)}? Type in the sheets before you print: until then the same children are listed again.`;
  if (unmarked) {
    return (
      <Alert tone="careful" data-testid="day-to-mark-first">
        Nobody was checked in on {sessionLabel(unmarked)}, so that day’s lessons come again. The
        club did meet? First open that day in{' '}
        <Link href={href('/sessions', { id: unmarked.class_session_id })}>Teach › Sessions</Link>{' '}
        and mark who came, or merge the phones’ results: the next lessons then follow.
        {typeInSheets}
      </Alert>
    );
  }
  if (!last) return null;
  // Looks strictly between the two dates: with the last unmarked day on the 3rd and today the
  // 17th, a visited day on the 10th counts. The lessons have then moved on, so deleting the 3rd
  // only changes the next ones; without the 10th, lessons given in turn would come first.
  const hasMetSince = sessions.some(
    day => day.session_date > last.session_date && day.session_date < today && hasAnybodyCome(day),
  );
  const whatThen =
    hasMetSince || !hasLessonsInTurn(last)
      ? ': the next lessons then change.'
      : ': its lessons then come first.';
  return (
    <Alert tone="careful" data-testid="days-without-check-in">
      Nobody was checked in on {sessionLabel(last)}, but that day’s lessons count as taught. The
      club didn’t meet? Delete that session in{' '}
      <Link href={href('/sessions', { id: last.class_session_id })}>Teach › Sessions</Link>
      {isFirstDay(last, sessions) ? `. ${CORRECT_START_DATE}.` : whatThen}
      {typeInSheets}
    </Alert>
  );
}
