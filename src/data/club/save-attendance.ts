import { isTouchDevice } from '../../base/touch-device.ts';
import { isBeginning, lacksLessons, withBeginning } from '../../rules/club/run/taught-lessons.ts';
import {
  type CheckInMark,
  layMarksOver,
  othersThan,
  recountAbsences,
} from '../../rules/club/sessions/attendance.ts';
import { stampDetails } from '../../rules/club/sessions/session-changes.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadTeachingFacts } from './teaching-facts.ts';

export interface SessionsAndStudents {
  sessions: ClassSession[];
  students: Student[];
}

export interface SavedSession extends SessionsAndStudents {
  session: ClassSession;
  /** The children whose weeks absent in a row changed. */
  changedStudents: Map<string, Student>;
}

/**
 * Stores the marks that a check-in panel changed, laid over the session as it is stored now: a
 * planner or projector in another window may have changed the rest of it. `known` is the panel's
 * copy of the club's records; null when the session is gone.
 */
export async function saveAttendance(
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
    const marked = await withLessonsOnceBegun(stored, layMarksOver(stored, ofChildren), store);
    return saveSessionWithStreaks(marked, known, store);
  });
}

/** With the first child present the plan says what is taught, and the session who teaches. */
async function withLessonsOnceBegun(
  before: ClassSession,
  session: ClassSession,
  store: Store,
): Promise<ClassSession> {
  if (!lacksLessons(session) && !isBeginning(before, session)) return session;
  const facts = await loadTeachingFacts(session, store);
  if (!facts) return session;
  const taught = withBeginning(before, session, facts);
  return stampDetails(session, taught, store.nowIso(), !isTouchDevice());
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
  const children = await withNewStreaks(known, [...others, session], store);
  const [stored, ...storedChildren] = await store.write([
    { table: 'classSessions', put: session },
    ...children.map(put => ({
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
  { students, sessions: class_sessions }: SessionsAndStudents,
  sessions: readonly ClassSession[],
  store: Store,
): Promise<Student[]> {
  const known = { students, class_sessions };
  const changed = recountAbsences(students, sessions, known);
  const stored = await Promise.all(changed.map(child => store.students.get(child.student_id)));
  return recountAbsences(
    stored.filter(child => child !== undefined),
    sessions,
    known,
  );
}
