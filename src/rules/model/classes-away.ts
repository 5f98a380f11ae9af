import { attendanceOfWeek } from './attendance-weeks.ts';
import { hasAnybodyCome, hasDayFallenOut, hasFallenOut, type MarkedSession } from './check-in.ts';
import type { ClassSession } from './class-session.ts';

/**
 * Whether nobody came for whom a class was held on a day, so that it has not had the lesson. Later nothing but the note
 * on a mark tells who was in the class: children change it, and not every device has all of them. A mark may have been
 * put right since the note. On a day that fell out, the levels that had no children yet wait with the others.
 */
export function wasClassAway(sessions: readonly MarkedSession[], classKey: string): boolean {
  if (hasDayFallenOut(sessions)) return true;
  const noted = sessions.flatMap(({ attendance_records = [] }) =>
    attendance_records.filter(({ classes_away }) => classes_away?.class_keys.includes(classKey)),
  );
  if (noted.length === 0) return false;
  const marks = attendanceOfWeek(sessions.map(day => ({ attendance_records: [], ...day })));
  const hasCome = (id: string) => marks.get(id) === 'P';
  return !noted.some(mark => mark.classes_away!.student_ids.some(hasCome));
}

/**
 * Whether a session's new marks change which classes have had its lessons: what is planned next then has to follow. Until
 * the session is over, they have not. "End session" may have been forgotten.
 */
export function changesClassesTaught(
  before: MarkedSession,
  after: Pick<ClassSession, 'attendance_records' | 'ended_at' | 'session_date'>,
  today: string,
): boolean {
  const isOver = after.ended_at !== undefined || after.session_date < today;
  return isOver && !sameClassesAway(before, after);
}

/** Whether the marks of a past day that nobody planned now tell that the club met: it was taught by its ready-made plan. */
export function showsClubMet(
  before: MarkedSession,
  after: Pick<ClassSession, 'attendance_records' | 'club_plan' | 'session_date'>,
  today: string,
): boolean {
  const isPast = after.session_date < today;
  return isPast && !after.club_plan && hasAnybodyCome(after) && !hasAnybodyCome(before);
}

function sameClassesAway(a: MarkedSession, b: MarkedSession): boolean {
  if (hasFallenOut(a) !== hasFallenOut(b)) return false;
  const notes = [a, b].flatMap(({ attendance_records = [] }) => attendance_records);
  const keys = new Set(notes.flatMap(({ classes_away: away }) => away?.class_keys ?? []));
  return [...keys].every(key => wasClassAway([a], key) === wasClassAway([b], key));
}
