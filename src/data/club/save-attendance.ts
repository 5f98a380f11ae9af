import { localDate } from '../../base/dates.ts';
import { isTouchDevice } from '../../base/touch-device.ts';
import { noteClassesAway } from '../../rules/club/classes/note-classes-away.ts';
import {
  type CheckInMark,
  keepContactDays,
  layMarksOver,
  othersThan,
  recomputeAbsenceStreaks,
} from '../../rules/club/sessions/attendance.ts';
import { withLastDayHeardOf } from '../../rules/club/sessions/phones-plan.ts';
import type { WeekMarks } from '../../rules/model/attendance-weeks.ts';
import { hasFallenOut } from '../../rules/model/check-in.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { changesClassesTaught, showsClubMet } from '../../rules/model/classes-away.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { loadEarlierMarks } from './earlier-marks.ts';
import { followTaughtDays } from './run-writes.ts';

export interface SessionsAndStudents {
  sessions: ClassSession[];
  students: Student[];
}

export interface SavedSession extends SessionsAndStudents {
  session: ClassSession;
  /** The children whose weeks absent in a row changed. */
  changedStudents: Map<string, Student>;
  /** Until it ends, what is planned next still has the lessons from before. The marks need not wait for it. */
  following?: Promise<void>;
}

/**
 * Stores the marks that a check-in panel changed, laid over the session as it is stored now: a
 * planner or projector in another window may have changed the rest of it. `known` is the panel's
 * copy of the club's records; null when the session is gone.
 */
export async function saveAttendance(
  sessionId: string,
  marks: readonly CheckInMark[],
  known: SessionsAndStudents & { readonly teams?: readonly Team[] },
  store: Store = getStore(),
): Promise<SavedSession | null> {
  let before = null as ClassSession | null;
  const saved = await store.inTurn(async () => {
    const stored = await store.classSessions.get(sessionId);
    if (!stored) return null;
    before = stored;
    const children = await Promise.all(marks.map(mark => store.students.get(mark.student_id)));
    const ofChildren = marks.filter((_, i) => children[i]);
    const marked = layMarksOver(stored, ofChildren);
    const teams = known.teams ?? (await loadClub(stored.cohort_id, ['teams'], store)).teams;
    const noted = noteClassesAway(stored, marked, { ...known, teams }, store.nowIso());
    const isOnDay = stored.session_date === localDate();
    // The laptop's list may have come since the phone made the session.
    const heard = isOnDay && noted.heard_until ? withLastDayHeardOf(noted, known.sessions) : noted;
    return saveSessionWithStreaks(isOnDay ? withDeviceNoted(heard) : heard, known, store);
  });
  if (!before || !saved) return saved;
  const today = localDate();
  const { cohort_id, session_date: since } = saved.session;
  const fellOut = hasFallenOut(saved.session) !== hasFallenOut(before) ? since : undefined;
  const follow = () => followTaughtDays(cohort_id, { since, fellOut }, store);
  if (changesClassesTaught(before, saved.session, today)) await follow();
  else if (showsClubMet(before, saved.session, today)) return { ...saved, following: follow() };
  return saved;
}

/** For whoever holds the session: phones of a club that began without a laptop learn from it that there is one now. */
export function withDeviceNoted(session: ClassSession): ClassSession {
  return isTouchDevice() || session.on_laptop ? session : { ...session, on_laptop: true };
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
  const sessions = [...others, session, ...(await loadEarlierMarks(store))];
  const { before, after } = await withNewStreaks(known.students, sessions, store);
  const kept = keepContactDays(session, before, after);
  const [stored, ...storedChildren] = await store.write([
    { table: 'classSessions', put: kept.session },
    ...kept.children.map(put => ({
      table: 'students' as const,
      put,
      keepStamp: true,
      derived: true,
    })),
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
  sessions: readonly WeekMarks[],
  store: Store,
): Promise<{ before: Student[]; after: Student[] }> {
  const changed = recomputeAbsenceStreaks(known, sessions);
  const stored = await Promise.all(changed.map(child => store.students.get(child.student_id)));
  const before = stored.filter(child => child !== undefined);
  return { before, after: recomputeAbsenceStreaks(before, sessions) };
}
