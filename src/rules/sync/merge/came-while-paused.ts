import { markedAtMs } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { editOf } from './child-edits.ts';

/**
 * Paused children who came all the same, checked in where nobody had heard of the pause. A mark from before the
 * pause is only a part of their past.
 */
export function cameWhilePaused(session: ClassSession, children: readonly Student[]): Student[] {
  const marks = new Map(session.attendance_records.map(mark => [mark.student_id, mark]));
  return children.filter(child => {
    const mark = marks.get(child.student_id);
    if (child.active || mark?.status !== 'P') return false;
    const { updated_at, updated_by_device } = editOf(child, 'active');
    const isSameDevice = mark.updated_by_device === updated_by_device;
    return !isSameDevice && markedAtMs(mark, session) > Date.parse(updated_at);
  });
}
