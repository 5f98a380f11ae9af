import { localDateOf } from '../../../base/dates.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import type { ClassSession } from '../../model/class-session.ts';

/**
 * The class notes, each with a session that is there: a second one of a day is deleted, or the day's made again, and
 * what was noted in it belongs to that day all the same. So it is with results (`isResultOf`).
 */
export function notesInSessions(
  notes: readonly LiveObservation[],
  sessions: readonly Pick<ClassSession, 'class_session_id' | 'session_date'>[],
): LiveObservation[] {
  const ids = new Set(sessions.map(({ class_session_id }) => class_session_id));
  const idOn = new Map(sessions.map(held => [held.session_date, held.class_session_id]));
  return notes.map(note => {
    if (ids.has(note.session_id)) return note;
    const session_id = idOn.get(localDateOf(note.recorded_at) ?? '');
    return session_id ? { ...note, session_id } : note;
  });
}
