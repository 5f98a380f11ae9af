import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import type { HubRecords } from '../../data/home/hub-records.ts';
import { hasRunOnItsDay } from '../../rules/club/run/rehearsal.ts';
import { hasMarksOfOthers, isDayUnmarked } from '../../rules/club/sessions/club-days.ts';
import { isOwnSession } from '../../rules/club/sessions/session-adults.ts';
import { suggestedSessionDate } from '../../rules/club/sessions/session-days.ts';
import { hasFallenOut } from '../../rules/model/check-in.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { formatSessionDate } from '../../rules/model/session-label.ts';
import { wasAnyHeldBefore } from '../../rules/model/used-session.ts';
import {
  deviceInClub,
  followsAnotherDevice,
  hasListSince,
  otherDeviceName,
} from '../../shell/phones/other-device.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { practisedSession } from './class-rows.ts';

interface Props {
  club: Cohort;
  records: HubRecords;
  today: string;
}

/** Doubts the lessons on the page: families would be sent the old ones again, or some that nobody taught. */
export function WhetherToSend({ club, records, today }: Props) {
  const day = practisedSession(records, today);
  if (!day || day.session_date > today) return null;
  // By now the next session should be here. A phone may lack the laptop's.
  const isOld = hasNextDayCome(records.sessions, day.session_date, today, club.start_date);
  // A planned day counts as taught, also when it fell out.
  const hasNoCheckIn = isDayUnmarked(day, records.sessions) && !hasRunOnItsDay(day);
  const isFollowing = followsAnotherDevice(deviceInClub(club, records));
  const isUnmarked = hasNoCheckIn && !isFollowing;
  const isUnheard = hasNoCheckIn && isFollowing && !day.ended_at && !isOld;
  // This device's own marks tell that the club met, not what it was taught.
  const hasOldPlan = !hasNoCheckIn && isFollowing && !isOld && !hasHeardOf(day, records);
  if (!isOld && !isUnmarked && !isUnheard && !hasOldPlan) return null;
  const isFirst = !wasAnyHeldBefore(records.sessions, day.session_date);
  const which = `These are the lessons of ${formatSessionDate(day.session_date)}. `;
  return (
    <Alert tone="careful" data-testid="hp-old-session">
      {isUnmarked && (
        <p>
          {which}
          {day.session_date === today
            ? 'Nobody has been checked in yet. If the club doesn’t meet today, delete '
            : 'Nobody was checked in that day. If the club didn’t meet, delete '}
          <Link href={href('/sessions', { id: day.class_session_id })}>that session</Link>{' '}
          {isFirst
            ? 'and send nothing yet.'
            : 'before you send anything: the lessons before it then come back here.'}
        </p>
      )}
      {isUnheard && (
        <p>
          {which}This device doesn’t have that day’s check-in. If the club didn’t meet, or took
          other lessons, get {otherDeviceName()}’s list before you send anything. If it didn’t meet,
          first delete the session there.
        </p>
      )}
      {hasOldPlan && (
        <p>
          {which}If one was changed on {otherDeviceName()} that day, get its list before you send
          anything.
        </p>
      )}
      {isOld && (
        <p>
          {!isUnmarked && which}
          Nobody has been checked in on this device since. Has the club met again, or does it meet
          today? Then first check the children in under{' '}
          <Link href={href('/sessions')}>Teach › Sessions</Link> or, if another device has that
          session, <Link href={href('/import')}>import the children’s list</Link> from there.
          {!isUnmarked && ' If not, families go on with these lessons.'}
        </p>
      )}
    </Alert>
  );
}

/** Whether the day's plan is this device's own, or has come since the club met. */
function hasHeardOf(day: ClassSession, { device_id, teachers }: HubRecords): boolean {
  const isEndedHere = teachers.some(({ teacher_id }) => teacher_id === day.ended_by);
  return (
    (Boolean(day.ended_at) && !isEndedHere) ||
    hasRunOnItsDay(day) ||
    hasMarksOfOthers(day, device_id) ||
    isOwnSession(day, device_id, teachers) ||
    hasListSince(day)
  );
}

/** A day held early or late, in place of the usual one, has its next a week later. */
function hasNextDayCome(
  sessions: HubRecords['sessions'],
  shown: string,
  today: string,
  clubStart: string,
): boolean {
  const daysLater = (days: number) => dateOfDay(dayNumberOf(shown) + days);
  if (today >= daysLater(7)) return true;
  const known = sessions.filter(({ session_date }) => session_date <= shown);
  const isUsual = suggestedSessionDate(known, daysLater(6), clubStart) === daysLater(7);
  // One that was made and never used doesn't tell that the club has met.
  const settled = sessions.filter(day => day.session_date <= shown || hasFallenOut(day));
  return isUsual && suggestedSessionDate(settled, daysLater(1), clubStart) <= today;
}
