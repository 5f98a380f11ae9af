import { localDate } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { isTouchDevice } from '../../base/touch-device.ts';
import { daysOfResults } from '../../rules/assessment/placement/newest-result.ts';
import { noteClassesAway, withOtherDaysNoted } from '../../rules/club/classes/note-classes-away.ts';
import {
  checkSessionDate,
  newClassSession,
  SessionDateError,
  weekDutySeat,
} from '../../rules/club/sessions/new-session.ts';
import { withLastDayHeardOf } from '../../rules/club/sessions/phones-plan.ts';
import {
  applyGroupingLayout,
  SPLIT_BASE_4_TRACKS,
} from '../../rules/club/sessions/seat-layouts.ts';
import {
  withAdultNames,
  withAdultsOfHere,
  withAdultsOfLaptop,
} from '../../rules/club/sessions/session-adults.ts';
import { endSession } from '../../rules/club/sessions/session-changes.ts';
import { carrySpotlightTags } from '../../rules/club/sessions/spotlight-tags.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { daysTaughtUnplanned } from '../../rules/model/paper-days.ts';
import { applySessionName } from '../../rules/model/session-label.ts';
import { getStore, type Store } from '../../store/store.ts';
import { refreshAbsentCatchUp } from '../assessment/queue-data.ts';
import { loadClub } from '../load-club.ts';
import { loadSessionsAndStudents, seatTeachers } from './club-records.ts';
import { endRun, followTaughtDays } from './run-writes.ts';
import {
  type SessionsAndStudents,
  saveSessionWithStreaks,
  withDeviceNoted,
} from './save-attendance.ts';

/**
 * Makes a club's session of a day; throws `SessionDateError` when the day can't have one. `is_following`: as a rule
 * another device makes them, and knows more adults.
 */
export async function createSession(
  club: Cohort,
  date: string,
  options: { duty_seat?: Seat; name?: string; is_following?: boolean } = {},
  store: Store = getStore(),
): Promise<{ session: ClassSession; data: SessionsAndStudents }> {
  const isForPhone = isTouchDevice() && options.is_following === true;
  const { session, sessions, students } = await store.inTurn(async () => {
    const [data, teachers, device_id] = await Promise.all([
      loadSessionsAndStudents(club.cohort_id, store),
      seatTeachers(store),
      store.deviceId(),
    ]);
    const others = data.sessions;
    const code = checkSessionDate(date, club.start_date, others);
    if (code) throw new SessionDateError(code);

    const duty = weekDutySeat(weekNumberOf(date, club.start_date), others);
    const made = newClassSession({
      class_session_id: newId(),
      cohort: club,
      session_date: date,
      duty_seat: duty.kind === 'SINGLE' ? (options.duty_seat ?? duty.seat) : null,
      seat_teachers: Object.fromEntries(
        [...teachers].map(([seat, { teacher_id }]) => [seat, teacher_id]),
      ),
      now: store.nowIso(),
      device_id,
    });
    const focused = carrySpotlightTags(made, others);
    const laidOut = applyGroupingLayout(focused, SPLIT_BASE_4_TRACKS);
    const adults = [...teachers].map(([seat, teacher]) => ({ ...teacher, seat }));
    const seated = options.is_following ? withAdultsOfLaptop(laidOut, others, adults) : laidOut;
    const isForNow = isForPhone && date === localDate();
    const noted = isForNow ? withLastDayHeardOf(seated, others) : seated;
    const named = withAdultNames(applySessionName(noted, options.name), adults);
    // Before the session: should this fail, the adult makes it again, and no class loses its first lesson.
    await noteOtherDays(named, data, store);
    return saveSessionWithStreaks(named, data, store);
  });
  // One that comes before planned ones takes the lesson of the next.
  const isBeforePlanned = sessions.some(other => other.club_plan && other.session_date > date);
  // A phone makes one where the laptop is away: its days that were only checked in have no plan yet, and would be repeated.
  const lacksPlans =
    isTouchDevice() &&
    daysTaughtUnplanned(sessions, localDate(), daysOfResults(students)).length > 0;
  // The laptop also notes which lessons its papers will have.
  if (lacksPlans || isBeforePlanned || !isTouchDevice()) {
    await followTaughtDays(club.cohort_id, { hasAllRecords: !isForPhone, isForPhone }, store);
  }
  return { session, data: { sessions, students } };
}

/** A new session may tell that a class has a day of its own. To be called in turn. */
async function noteOtherDays(
  session: ClassSession,
  { sessions, students }: SessionsAndStudents,
  store: Store,
): Promise<void> {
  const { teams } = await loadClub(session.cohort_id, ['teams'], store);
  const club = { sessions: [...sessions, session], students, teams };
  const noted = withOtherDaysNoted(session, club, store.nowIso());
  await store.write(noted.map(put => ({ table: 'classSessions' as const, put })));
}

/** Ends a session: first the children who missed their assessment are marked for catching up. */
export async function finishSession(
  session: Pick<ClassSession, 'class_session_id' | 'cohort_id'>,
  teacherId: string,
  store: Store = getStore(),
): Promise<ClassSession | null> {
  try {
    await refreshAbsentCatchUp(session.cohort_id, session.class_session_id, store);
  } catch (error) {
    // One result that can't be read must not keep the day open. The next session that ends marks them, too.
    console.error('Could not mark who missed an assessment', error);
  }
  // A phone's adults may have other seats on the laptop.
  const teachers = isTouchDevice() ? [] : await store.listTeachersForLogin().catch(() => []);
  const noteAway = await loadAwayNotes(session.cohort_id, store);
  // Two windows may ask the same question: the day was over when the first answered it.
  const end = (stored: ClassSession) => {
    if (stored.ended_at) return stored;
    const now = store.nowIso();
    const ended = endSession(withAdultsOfHere(stored, teachers), now, teacherId);
    return noteAway(stored, withDeviceNoted(ended), now);
  };
  return endRun(session, end, store);
}

/** A child may have changed its level after the check-in. */
async function loadAwayNotes(clubId: string, store: Store) {
  try {
    const { classSessions: sessions, ...club } = await loadClub(
      clubId,
      ['classSessions', 'students', 'teams'],
      store,
    );
    return (before: ClassSession, ended: ClassSession, now: string) =>
      noteClassesAway(before, ended, { ...club, sessions }, now);
  } catch (error) {
    // One record that can't be read must not keep the day open. The notes of the check-in stay.
    console.error('Could not note which classes were away', error);
    return (_: ClassSession, ended: ClassSession) => ended;
  }
}
