import { isPresent } from './attendance-weeks.ts';
import type { ClassSession } from './class-session.ts';

type Marked = Partial<Pick<ClassSession, 'attendance_records'>>;

/**
 * Whether nobody came for whom a class was held on a day, so that it has not had the lesson. Later nothing but the note
 * on a mark tells who was in the class: children change it, and not every device has all of them. A mark may have been
 * put right since the note.
 */
export function wasClassAway(sessions: readonly Marked[], classKey: string): boolean {
  const noted = sessions.flatMap(({ attendance_records = [] }) =>
    attendance_records.filter(({ classes_away }) => classes_away?.class_keys.includes(classKey)),
  );
  const hasCome = (id: string) =>
    sessions.some(({ attendance_records = [] }) => isPresent(id, { attendance_records }));
  return noted.length > 0 && !noted.some(mark => mark.classes_away!.student_ids.some(hasCome));
}

/** Whether the same classes were away in two versions of a session. */
export function sameClassesAway(a: Marked, b: Marked): boolean {
  const notes = [a, b].flatMap(({ attendance_records = [] }) => attendance_records);
  const keys = new Set(notes.flatMap(({ classes_away: away }) => away?.class_keys ?? []));
  return [...keys].every(key => wasClassAway([a], key) === wasClassAway([b], key));
}
