import { groupedBy } from '../../../base/grouped-by.ts';
import { attendanceOfWeek } from '../../model/attendance-weeks.ts';
import type { AttendanceRecord, ClassSession } from '../../model/class-session.ts';
import { childrenOnRoll } from '../sessions/attendance.ts';
import { planClasses } from './band-rows.ts';
import type { ClubChildren } from './taught-levels.ts';
import { trackOfStudent } from './team-members.ts';

/**
 * The session with a note on one of the new marks for each level of which every child is absent now. The classes of a
 * level are taught together at the big screen, so while somebody of another one is here, they all go on.
 */
export function noteClassesAway(
  before: ClassSession,
  after: ClassSession,
  { students, teams }: Pick<ClubChildren, 'students' | 'teams'>,
): ClassSession {
  const known = new Set(before.attendance_records);
  const absences = after.attendance_records.filter(mark => mark.status === 'A' && !known.has(mark));
  if (absences.length === 0) return after;
  const marks = attendanceOfWeek([after]);
  // A register typed in days later asks for nobody who has joined since.
  const expected = childrenOnRoll([after], students);
  const notes = new Map<AttendanceRecord, AttendanceRecord['classes_away']>();
  for (const [level, children] of groupedBy(expected, child => trackOfStudent(child, teams))) {
    const student_ids = children.map(child => child.student_id);
    if (!level || student_ids.some(id => marks.get(id) !== 'A')) continue;
    const last = absences.findLast(mark => student_ids.includes(mark.student_id));
    const classes = planClasses(teams).filter(cls => cls.level === level);
    if (last) notes.set(last, { class_keys: classes.map(({ key }) => key), student_ids });
  }
  if (notes.size === 0) return after;
  const attendance_records = after.attendance_records.map(mark => {
    const classes_away = notes.get(mark);
    return classes_away ? { ...mark, classes_away } : mark;
  });
  return { ...after, attendance_records };
}
