/*
 * Makes and ends a club's session of a day. Making it is one turn of the store: read the club's
 * records, check the date against them, build the session in steps, and save it with the children
 * whose absences it changes. Ending it is a chain: mark who missed an assessment, store the end
 * through `updateRun`, then call `followNewLevel`. Both work from what is stored at that time, so
 * a second window gets an error or the first one's result.
 */
import {
  checkSessionDate,
  newClassSession,
  SessionDateError,
  weekDutySeat,
} from '../../rules/club/sessions/new-session.ts';
import {
  applyGroupingLayout,
  SPLIT_BASE_4_TRACKS,
} from '../../rules/club/sessions/seat-layouts.ts';
import { withAdultNames } from '../../rules/club/sessions/session-adults.ts';
import { endSession } from '../../rules/club/sessions/session-changes.ts';
import { sessionIdOf } from '../../rules/club/sessions/session-id.ts';
import { carrySpotlightTags } from '../../rules/club/sessions/spotlight-tags.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { applySessionName } from '../../rules/model/session-label.ts';
import { getStore, type Store } from '../../store/store.ts';
import { refreshAbsentCatchUp } from '../assessment/queue-data.ts';
import { loadSessionsAndStudents, seatTeachers } from './club-records.ts';
import { updateRun } from './run-writes.ts';
import { type SessionsAndStudents, saveSessionWithStreaks } from './save-attendance.ts';
import { followNewLevel } from './teams.ts';

/** Makes a club's session of a day; throws `SessionDateError` when the day can't have one. */
export async function createSession(
  club: Cohort,
  date: string,
  options: { duty_seat?: Seat; name?: string } = {},
  store: Store = getStore(),
): Promise<{ session: ClassSession; data: SessionsAndStudents }> {
  // Reading, checking and writing share a turn. Otherwise two windows could both find the day free
  // and both store a session for it.
  const { session, sessions, students } = await store.inTurn(async () => {
    const [data, teachers, device_id, deleted] = await Promise.all([
      loadSessionsAndStudents(club.cohort_id, store),
      seatTeachers(store),
      store.deviceId(),
      store.readSessionTombstones(),
    ]);
    const others = data.sessions;
    const code = checkSessionDate(date, club.start_date, others);
    // Thrown before anything is written, so a refused day leaves the store as it was.
    if (code) throw new SessionDateError(code);

    const duty = weekDutySeat(weekNumberOf(date, club.start_date), others);
    // The id follows from the club, the day and the ids already deleted, so devices that agree on
    // these make the same one. A duty seat is set only for the kind `SINGLE`: there the caller's
    // choice goes before the one worked out, and otherwise it is ignored.
    const made = newClassSession({
      class_session_id: sessionIdOf(
        club.cohort_id,
        date,
        deleted.map(({ class_session_id }) => class_session_id),
      ),
      cohort: club,
      session_date: date,
      duty_seat: duty.kind === 'SINGLE' ? (options.duty_seat ?? duty.seat) : null,
      seat_teachers: Object.fromEntries(
        [...teachers].map(([seat, { teacher_id }]) => [seat, teacher_id]),
      ),
      now: store.nowIso(),
      device_id,
    });
    // Each step returns a new value that the following one takes, so a step added here must be
    // passed on down to `named`, which is what gets saved.
    const focused = carrySpotlightTags(made, others);
    const laidOut = applyGroupingLayout(focused, SPLIT_BASE_4_TRACKS);
    // The seat is the map's key and stands last, so it wins over a `seat` in the teacher's record.
    const adults = [...teachers].map(([seat, teacher]) => ({ ...teacher, seat }));
    const named = withAdultNames(applySessionName(laidOut, options.name), adults);
    return saveSessionWithStreaks(named, data, store);
  });
  return { session, data: { sessions, students } };
}

/** Ends a session: first the children who missed their assessment are marked for catching up. */
export async function finishSession(
  session: Pick<ClassSession, 'class_session_id' | 'cohort_id'>,
  teacherId: string,
  store: Store = getStore(),
): Promise<ClassSession | null> {
  // Another window may have asked the same question.
  const stored = await store.classSessions.get(session.class_session_id);
  // An ended session is returned as it is, and a deleted one gives null; neither goes through the
  // steps below.
  if (!stored || stored.ended_at) return stored ?? null;
  try {
    await refreshAbsentCatchUp(session.cohort_id, session.class_session_id, store);
  } catch (error) {
    // One result that can't be read must not keep the day open. The next session that ends marks them, too.
    console.error('Could not mark who missed an assessment', error);
  }
  // Asked again, because the session may have been ended since the read above. `updateRun` passes
  // in the stored one, and the first ending must stay.
  const end = (open: ClassSession) =>
    open.ended_at ? open : endSession(open, store.nowIso(), teacherId);
  const ended = await updateRun(session.class_session_id, end, store);
  await followNewLevel(session.cohort_id, store);
  return ended;
}
