import { compareCodeUnits } from '../../../base/compare.ts';
import { dayNumberOf } from '../../../base/dates.ts';
import { withField } from '../../../base/fields.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { nextStamp } from '../../../base/stamps.ts';
import { attendanceOfWeek, isPresent, presentIds } from '../../model/attendance-weeks.ts';
import { hasAnybodyCome } from '../../model/check-in.ts';
import type { AttendanceRecord, ClassSession } from '../../model/class-session.ts';
import { RECENT_DAYS } from '../../model/club-weeks.ts';
import { markedAt } from '../../model/mark-parts.ts';
import type { Student } from '../../model/student.ts';
import { childrenOnRoll } from '../sessions/attendance.ts';
import { planClasses } from './band-rows.ts';
import { type ClubRecords, childrenInSessions } from './children-in-session.ts';
import { teamsThen } from './classes-of-session.ts';
import { trackOfStudent } from './team-members.ts';

type ClassesAway = AttendanceRecord['classes_away'];

/**
 * The session with a note on one of its marks for each level of which every child was away, or comes on another day. The
 * classes of a level are taught together at the big screen, so while somebody of another one is here, they all go on.
 *
 * Families send word days before, and children change their level meanwhile: until the session has ended, all notes are
 * worked out anew. Later only a changed mark can change those of its level.
 */
export function noteClassesAway(
  before: ClassSession,
  after: ClassSession,
  club: Omit<ClubRecords, 'assessments'>,
  now: string,
): ClassSession {
  const teams = teamsThen(club.teams, after);
  const marks = attendanceOfWeek([after]);
  const children = childrenInSessions({ ...club, assessments: [] })(after);
  // Taken out of its class for that day, a child got its first level only later.
  const hadNone = (child: Student, i: number) =>
    child !== club.students[i] && child.team_id === null;
  const levelOf = new Map(
    children.map((child, i) => [
      child.student_id,
      hadNone(child, i) ? null : trackOfStudent(child, teams),
    ]),
  );
  const isOpen = !before.ended_at;
  const marksBefore = attendanceOfWeek([before]);
  const changed = [...marks].filter(([id, status]) => marksBefore.get(id) !== status);
  const changedLevels = new Set<unknown>(changed.map(([id]) => levelOf.get(id)));
  // A new mark has lost the note of the one before, which may be another level's.
  const lostKeys = before.attendance_records
    .filter(({ student_id, status }) => marks.get(student_id) !== status)
    .flatMap(({ classes_away }) => classes_away?.class_keys ?? []);
  const classes = planClasses(teams).filter(
    ({ key, level }) => isOpen || changedLevels.has(level) || lostKeys.includes(key),
  );
  if (classes.length === 0) return after;

  const isRenewed = (away: ClassesAway) =>
    away?.class_keys.some(key => classes.some(cls => cls.key === key)) &&
    // Of a child that only another device has, nothing here tells the level.
    away.student_ids.every(id => levelOf.has(id));
  // A mark has room for one note.
  const keepsNote = ({ classes_away: held }: AttendanceRecord) => held && !isRenewed(held);
  const taken = new Set(
    after.attendance_records.filter(keepsNote).map(({ student_id }) => student_id),
  );
  const notes = new Map<string, ClassesAway>();
  // Also those who have left the club since.
  const levelsHere = new Set([...presentIds(after)].map(id => levelOf.get(id)));
  // A register typed in days later asks for nobody who has joined since.
  const expected = childrenOnRoll([after], children);
  for (const [level, members] of groupedBy(expected, child => levelOf.get(child.student_id))) {
    const class_keys = classes.filter(cls => cls.level === level).map(({ key }) => key);
    const student_ids = members.map(child => child.student_id).sort(compareCodeUnits);
    if (class_keys.length === 0 || levelsHere.has(level)) continue;
    const isMarkedAway = student_ids.every(id => marks.get(id) === 'A');
    if (!isMarkedAway && !comeOnOtherDay(student_ids, after, club.sessions)) continue;
    // Nobody marks a class that has another day.
    const isFree = (id: string) => !notes.has(id) && !taken.has(id);
    const holder = isMarkedAway ? student_ids[0] : [...presentIds(after)].find(isFree);
    if (holder) notes.set(holder, { class_keys, student_ids });
  }

  const attendance_records = after.attendance_records.map(mark => {
    const held = mark.classes_away;
    const note = notes.get(mark.student_id) ?? (isRenewed(held) ? undefined : held);
    return isSame(held, note) ? mark : withNote(mark, note, now);
  });
  const isChanged = attendance_records.some((mark, i) => mark !== after.attendance_records[i]);
  return isChanged ? { ...after, attendance_records } : after;
}

/**
 * Whether the children came lately, but not when the club last met on this weekday: some clubs have a day for the little
 * ones. Before that all may have come together.
 */
function comeOnOtherDay(
  ids: readonly string[],
  { session_date: day }: ClassSession,
  sessions: readonly ClassSession[],
): boolean {
  const daysSince = (date: string) => dayNumberOf(day) - dayNumberOf(date);
  const lately = sessions
    .filter(({ session_date }) => session_date < day && daysSince(session_date) <= RECENT_DAYS)
    .filter(hasAnybodyCome)
    .map(held => ({
      ago: daysSince(held.session_date),
      came: ids.some(id => isPresent(id, held)),
    }));
  const lastHere = Math.min(...lately.map(({ ago }) => ago).filter(ago => ago % 7 === 0));
  return (
    lately.some(({ ago, came }) => came && ago % 7 !== 0) &&
    !lately.some(({ ago, came }) => came && ago === lastHere)
  );
}

function isSame(a: ClassesAway, b: ClassesAway): boolean {
  return a === b || JSON.stringify(a) === JSON.stringify(b);
}

/** With a time of its own: the mark stays as old as the adult's word, also where that came before the day. */
function withNote(mark: AttendanceRecord, note: ClassesAway, now: string): AttendanceRecord {
  const classes_away = nextStamp(now, mark.changed_at?.classes_away);
  return {
    ...withField(mark, 'classes_away', note),
    changed_at: { ...mark.changed_at, status: markedAt(mark), classes_away },
  };
}
