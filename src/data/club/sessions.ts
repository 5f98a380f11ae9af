import { newId } from '../../base/ids.ts';
import {
  type CheckInMark,
  layMarksOver,
  othersThan,
  recomputeAbsenceStreaks,
} from '../../rules/club/sessions/attendance.ts';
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
import { carrySpotlightTags } from '../../rules/club/sessions/spotlight-tags.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { applySessionName } from '../../rules/model/session-label.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { refreshAbsentCatchUp } from '../assessment/queue-data.ts';
import { loadSessionsAndStudents, seatTeachers } from './club-records.ts';
import { endRun, followTaughtDays } from './run-writes.ts';

export interface SessionsAndStudents {
  sessions: ClassSession[];
  students: Student[];
}

export interface SavedSession extends SessionsAndStudents {
  session: ClassSession;
  /** The children whose weeks absent in a row changed. */
  changedStudents: Map<string, Student>;
}

/** Makes a club's session of a day; throws `SessionDateError` when the day can't have one. */
export async function createSession(
  club: Cohort,
  date: string,
  options: { duty_seat?: Seat; name?: string } = {},
  store: Store = getStore(),
): Promise<{ session: ClassSession; data: SessionsAndStudents }> {
  const created = await store.inTurn(async () => {
    const [data, teachers, device_id] = await Promise.all([
      loadSessionsAndStudents(club.cohort_id, store),
      seatTeachers(store),
      store.deviceId(),
    ]);
    const { sessions } = data;
    const code = checkSessionDate(date, club.start_date, sessions);
    if (code) throw new SessionDateError(code);

    const duty = weekDutySeat(weekNumberOf(date, club.start_date), sessions);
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
    const focused = carrySpotlightTags(made, sessions);
    const laidOut = applyGroupingLayout(focused, SPLIT_BASE_4_TRACKS);
    const saved = await saveSessionWithStreaks(
      withAdultNames(applySessionName(laidOut, options.name), [...teachers.values()]),
      data,
      store,
    );
    return { session: saved.session, data: { sessions: saved.sessions, students: saved.students } };
  });
  const { data } = created;
  // One that comes before planned ones takes the lesson of the next.
  if (data.sessions.some(other => other.club_plan && other.session_date > date)) {
    await followTaughtDays(club.cohort_id, {}, store);
  }
  return created;
}

/**
 * Stores the marks that a check-in panel changed, laid over the session as it is stored now: a
 * planner or projector in another window may have changed the rest of it. `known` is the panel's
 * copy of the club's records; null when the session is gone.
 */
export function saveAttendance(
  sessionId: string,
  marks: readonly CheckInMark[],
  known: SessionsAndStudents,
  store: Store = getStore(),
): Promise<SavedSession | null> {
  return store.inTurn(async () => {
    const stored = await store.classSessions.get(sessionId);
    if (!stored) return null;
    const children = await Promise.all(marks.map(mark => store.students.get(mark.student_id)));
    const ofChildren = marks.filter((_, i) => children[i]);
    return saveSessionWithStreaks(layMarksOver(stored, ofChildren), known, store);
  });
}

/**
 * One write of a session and the children whose weeks absent in a row it changes. To be called in
 * turn, with the session as it is stored by then.
 */
export async function saveSessionWithStreaks(
  session: ClassSession,
  known: SessionsAndStudents,
  store: Store = getStore(),
): Promise<SavedSession> {
  const others = othersThan(session, known.sessions);
  const children = await withNewStreaks(known.students, [...others, session], store);
  const [stored, ...storedChildren] = await store.write([
    { table: 'classSessions', put: session },
    ...children.map(put => ({ table: 'students' as const, put, keepStamp: true, derived: true })),
  ]);
  const changedStudents = new Map(storedChildren.map(child => [child.student_id, child]));
  return {
    session: stored,
    sessions: [...others, stored],
    students: known.students.map(child => changedStudents.get(child.student_id) ?? child),
    changedStudents,
  };
}

/** The children whose number changes, as they are stored now; a deleted child stays deleted. */
async function withNewStreaks(
  known: readonly Student[],
  sessions: readonly ClassSession[],
  store: Store,
): Promise<Student[]> {
  const changed = recomputeAbsenceStreaks(known, sessions);
  const stored = await Promise.all(changed.map(child => store.students.get(child.student_id)));
  return recomputeAbsenceStreaks(
    stored.filter(child => child !== undefined),
    sessions,
  );
}

/** Ends a session: first the children who missed their assessment are marked for catching up. */
export async function finishSession(
  session: Pick<ClassSession, 'class_session_id' | 'cohort_id'>,
  teacherId: string,
  store: Store = getStore(),
): Promise<ClassSession | null> {
  await refreshAbsentCatchUp(session.cohort_id, session.class_session_id, store);
  return endRun(session, stored => endSession(stored, store.nowIso(), teacherId), store);
}
