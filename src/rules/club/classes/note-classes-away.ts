import { compareCodeUnits } from '../../../base/compare.ts';
import { dateOfDay, dayNumberOf, localDateOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { isPlanLevel } from '../../course/plan/classes/plan-classes.ts';
import { firstDayOfOthers } from '../../course/plan/lessons/beginners-day.ts';
import {
  attendanceOfWeek,
  isPresent,
  ofThoseExpected,
  presentIds,
} from '../../model/attendance-weeks.ts';
import { hasAnybodyCome, isBulkMark } from '../../model/check-in.ts';
import { daysOfTheseChildren } from '../../model/childrens-days.ts';
import type { AttendanceRecord, ClassSession } from '../../model/class-session.ts';
import { wasClassAway } from '../../model/classes-away.ts';
import { RECENT_DAYS } from '../../model/club-weeks.ts';
import { enrollmentOf } from '../../model/enrollment.ts';
import { withAwayNote } from '../../model/mark-parts.ts';
import type { Student } from '../../model/student.ts';
import { endOf } from '../../model/used-session.ts';
import { expectedAt } from '../sessions/attendance.ts';
import { planClasses } from './band-rows.ts';
import { type ClubRecords, childrenInSessions } from './children-in-session.ts';
import { teamsThen } from './classes-of-session.ts';
import { trackOfStudent } from './team-members.ts';

type ClassesAway = AttendanceRecord['classes_away'];

/** A child may have missed the last one. */
const DAYS_ASKED = 3;

/**
 * The session with a note on one of its marks for each level of which every child was away, and for each class that comes
 * on another day. The classes of a level are taught together at the big screen, so while somebody of another one that has
 * this day is here, they all go on.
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
  // Placed that day, it sat with the youngest of those here, and stands for no class that was away.
  const isAnyClassHere = children.some(
    ({ student_id: id, team_id }) => team_id && marks.get(id) === 'P',
  );
  // Else they had the first class's lesson, unless they began on a weekday of their own.
  const hadAnother = isAnyClassHere || firstDayOfOthers(after, club.sessions) !== null;
  const isWaiting = ({ team_id, group_assigned_at: since, earlier_groups }: Student) =>
    hadAnother && !team_id && !earlier_groups && localDateOf(since ?? '') === after.session_date;
  const levelOf = new Map(
    children.map((child, i) => [
      child.student_id,
      hadNone(child, i) || isWaiting(child) ? null : trackOfStudent(child, teams),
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

  const isOfThem = ({ class_keys: keys, student_ids: ids }: NonNullable<ClassesAway>) =>
    classes.some(({ key, level }) =>
      keys.length > 0 ? keys.includes(key) : ids.some(id => levelOf.get(id) === level),
    );
  // A register typed in days later asks for nobody who has joined since.
  const wasExpected = expectedAt(after);
  const expected = children.filter(
    child => child.active && (marks.has(child.student_id) || wasExpected(child)),
  );
  const isRenewed = (away: ClassesAway) =>
    away &&
    isOfThem(away) &&
    // Of a child that only another device has, nothing here tells the level.
    away.student_ids.every(id => levelOf.has(id)) &&
    // Nobody else tells of children who were paused then, or have been since.
    expected.some(({ student_id: id }) => away.student_ids.includes(id));
  // A mark has room for one note.
  const keepsNote = ({ classes_away: held }: AttendanceRecord) => held && !isRenewed(held);
  const taken = new Set(
    after.attendance_records.filter(keepsNote).map(({ student_id }) => student_id),
  );
  const notes = new Map<string, ClassesAway>();
  // Also those who have left the club since.
  const levelsHere = new Set([...presentIds(after)].map(id => levelOf.get(id)));
  const idsOf = (members: readonly Student[]) =>
    members.map(child => child.student_id).sort(compareCodeUnits);
  const idsWithOtherDay = (members: readonly Student[], isLevelHere = false) => {
    const ids = idsOf(members.filter(child => marks.get(child.student_id) !== 'P'));
    const visitors = members.length - ids.length;
    // Some come along with a brother or sister.
    const isOwnDay = () => comeOnOtherDay(ids, members, after, club.sessions, isLevelHere);
    return visitors < ids.length && isOwnDay() ? ids : [];
  };
  const earlier = heldBefore(after, club.sessions);
  const ownDays = ownDaysBefore(after, earlier, club.sessions);
  // One class may have children of two weekdays: it is taught, and those of the other one are not expected.
  const isOfOtherDay = ({ student_id: id }: Student) => {
    const mark = after.attendance_records.find(({ student_id }) => student_id === id);
    if (marks.get(id) === 'P' || (mark && !isBulkMark(mark, after))) return false;
    // Who once came along with the others was missing today.
    const hasCome = (held: ClassSession) => isPresent(id, held);
    return earlier.some(hasCome) && !ownDays.slice(0, DAYS_ASKED).some(hasCome);
  };
  // Some of a class that comes on both weekdays may have missed this one until now.
  const comesOnBothDays = (members: readonly Student[], away: readonly string[]) => {
    const here = idsOf(members.filter(child => marks.get(child.student_id) === 'P'));
    const others = earlier.filter(held => !ownDays.includes(held));
    const ofBoth = here.filter(id => others.some(held => isPresent(id, held)));
    return away.length <= here.length && 2 * ofBoth.length > here.length;
  };
  const noteOtherDay = (class_keys: string[], student_ids: string[]) => {
    // Who was marked absent by name was expected; “Everyone else absent” says nothing of them.
    const missed = after.attendance_records.find(
      mark => student_ids.includes(mark.student_id) && !isBulkMark(mark, after),
    );
    if (missed) {
      notes.set(missed.student_id, { class_keys, student_ids });
      return;
    }
    // On a mark of somebody else: that tells the children from those who were missing.
    const here = [...presentIds(after)].filter(id => !taken.has(id));
    // Where fewer children came than classes have another day, one note names several.
    const holder = here.find(id => !notes.has(id)) ?? here[0];
    if (!holder) return;
    const held = notes.get(holder);
    notes.set(holder, {
      class_keys: [...(held?.class_keys ?? []), ...class_keys],
      student_ids: [...(held?.student_ids ?? []), ...student_ids].sort(compareCodeUnits),
    });
  };
  for (const [level, members] of groupedBy(expected, child => levelOf.get(child.student_id))) {
    const ofLevel = classes.filter(cls => cls.level === level).map(({ key }) => key);
    const isLevelHere = levelsHere.has(level);
    const ofOtherDay = ofLevel.filter(key => {
      const ofClass = members.filter(child => child.team_id === key);
      const ids = idsWithOtherDay(ofClass, isLevelHere);
      const away = ownDays === earlier ? [] : idsOf(ofClass.filter(isOfOtherDay));
      const ofOthers = comesOnBothDays(ofClass, away) ? [] : away;
      const isAway = ids.length > 0 || (ofOthers.length > 0 && ofOthers.length === ofClass.length);
      if (isAway) noteOtherDay([key], ids.length > 0 ? ids : ofOthers);
      else if (ofOthers.length > 0) noteOtherDay([], ofOthers);
      return isAway;
    });
    const class_keys = ofLevel.filter(key => !ofOtherDay.includes(key));
    const rest = members.filter(({ team_id }) => !ofOtherDay.includes(team_id ?? ''));
    const student_ids = idsOf(rest);
    if (class_keys.length === 0 || student_ids.length === 0 || isLevelHere) continue;
    if (student_ids.every(id => marks.get(id) === 'A')) {
      notes.set(student_ids[0]!, { class_keys, student_ids });
    } else if (idsWithOtherDay(rest).length > 0) noteOtherDay(class_keys, student_ids);
  }

  const attendance_records = after.attendance_records.map(mark => {
    const held = mark.classes_away;
    const note = notes.get(mark.student_id) ?? (isRenewed(held) ? undefined : held);
    return isSame(held, note) ? mark : withAwayNote(mark, note, now);
  });
  const isChanged = attendance_records.some((mark, i) => mark !== after.attendance_records[i]);
  return isChanged ? { ...after, attendance_records } : after;
}

/**
 * The club's first day, where a new session tells of a class which nobody marked there that it has a day of its own. The
 * new one has to be among the club's sessions. So, too, the first day of other children: after its check-in they joined
 * classes, and "End session" may have been forgotten.
 */
export function withOtherDaysNoted(
  { session_date: day }: ClassSession,
  club: Omit<ClubRecords, 'assessments'>,
  now: string,
): ClassSession[] {
  return club.sessions.flatMap(held => {
    const isFirst =
      hasAnybodyCome(held) &&
      (heldBefore(held, club.sessions).length === 0 ||
        firstDayOfOthers(held, club.sessions) !== null);
    if (!isFirst || dayNumberOf(day) - dayNumberOf(held.session_date) > RECENT_DAYS) return [];
    const { ended_at: _, ...open } = held;
    const isNext = isInWeekAfter(day, held.session_date);
    const told = isNext ? noteClassesAway(open, held, club, now) : held;
    const noted = noteLaterClasses(told, club, now);
    return noted === held ? [] : [noted];
  });
}

/** The classes that were made on the club's second weekday, for children who begin there. */
function noteLaterClasses(
  first: ClassSession,
  { students, teams, sessions }: Omit<ClubRecords, 'assessments'>,
  now: string,
): ClassSession {
  const second = sessions.filter(held => isInWeekAfter(held.session_date, first.session_date));
  const later = planClasses(teams).flatMap(({ key, level }) => {
    const isOfClass = (child: Student) =>
      child.team_id
        ? child.team_id === key
        : isPlanLevel(key) && trackOfStudent(child, teams) === level;
    const ids = students.filter(isOfClass).map(child => child.student_id);
    const isNew = !ids.some(id => isPresent(id, first)) && !wasClassAway([first], key);
    return isNew && ids.some(id => second.some(held => isPresent(id, held))) ? [{ key, ids }] : [];
  });
  if (later.length === 0) return first;
  const keys = later.map(({ key }) => key);
  const ids = later.flatMap(cls => cls.ids);
  return withOthersNoted(first, keys, ids, now);
}

/** A session with a note on classes whose children nobody expected there, on a mark of somebody who came. */
function withOthersNoted(
  session: ClassSession,
  keys: readonly string[],
  ids: readonly string[],
  now: string,
): ClassSession {
  const here = session.attendance_records.filter(({ status }) => status === 'P');
  const holder = here.find(({ classes_away }) => !classes_away) ?? here[0];
  if (!holder) return session;
  const held = holder.classes_away;
  const note = {
    class_keys: [...(held?.class_keys ?? []), ...keys],
    student_ids: [...(held?.student_ids ?? []), ...ids].sort(compareCodeUnits),
  };
  return {
    ...session,
    attendance_records: session.attendance_records.map(mark =>
      mark === holder ? withAwayNote(mark, note, now) : mark,
    ),
  };
}

/**
 * The days of a pause on which nobody else had the child's level, noted like those of a class that was away: their lessons
 * wait for the child, which has come back. Where others have joined the level since, it has gone on with the club. `child`
 * is as it was while paused.
 */
export function withPauseNoted(
  child: Student,
  club: Omit<ClubRecords, 'assessments'>,
  now: string,
): ClassSession[] {
  const { students, teams, sessions } = club;
  // Who had left for good is a newcomer to what the club does now.
  const pausedAt = enrollmentOf(child) === 'PAUSED' && child.last_edits?.active?.updated_at;
  const level = trackOfStudent(child, teams);
  const ofLevel = students.filter(other => trackOfStudent(other, teams) === level);
  const isOther = (other: Student) => other.active && other.student_id !== child.student_id;
  if (!pausedAt || !level || ofLevel.some(isOther)) return [];
  const childrenIn = childrenInSessions({ ...club, assessments: [] });
  const wasLevelHere = (held: ClassSession) => {
    const then = teamsThen(teams, held);
    const here = childrenIn(held).filter(({ student_id }) => isPresent(student_id, held));
    return here.some(other => trackOfStudent(other, then) === level);
  };
  const today = localDateOf(now)!;
  // Also today's: after the class some say that they will come again.
  const isOver = (held: ClassSession) => held.session_date < today || held.ended_at !== undefined;
  const tomorrow = dateOfDay(dayNumberOf(today) + 1);
  const missed = heldBefore({ session_date: tomorrow }, sessions).filter(
    held => isOver(held) && endOf(held) > pausedAt,
  );
  // Others may have been taught for some time, and have moved up since.
  const lastHere = missed.find(wasLevelHere)?.session_date ?? '';
  const keys = planClasses(teams).flatMap(cls => (cls.level === level ? cls.key : []));
  // Who was marked that day was expected, in another class: an absence stays one.
  const idsUnmarked = (held: ClassSession) => {
    const marks = attendanceOfWeek([held]);
    return ofLevel.flatMap(({ student_id: id }) => (marks.has(id) ? [] : id));
  };
  return missed
    .filter(held => held.session_date > lastHere && !wasClassAway([held], keys[0]!))
    .map(held => withOthersNoted(held, keys, idsUnmarked(held), now));
}

/**
 * Whether those of a class who are not here have another weekday, as in clubs with a day for the little ones. A club may
 * also meet on another day once, or move for good, and some adults never take the attendance of their class.
 */
function comeOnOtherDay(
  ids: readonly string[],
  members: readonly Student[],
  session: ClassSession,
  sessions: readonly ClassSession[],
  isLevelHere: boolean,
): boolean {
  const { session_date: day, attendance_records } = session;
  const ofThem = attendance_records.filter(({ student_id }) => ids.includes(student_id));
  const missed = ofThem.filter(mark => !isBulkMark(mark, session));
  if (missed.length === ids.length) return false;
  const isAnyHere = ids.length < members.length;
  const earlier = heldBefore(session, sessions);
  if (earlier.length === 0) {
    const isNextOnOtherDay = sessions.some(next => isInWeekAfter(next.session_date, day));
    return isNextOnOtherDay && !isAnyHere && missed.length === 0;
  }

  const daysSince = (held: ClassSession) => dayNumberOf(day) - dayNumberOf(held.session_date);
  const haveCome = (held: ClassSession) => ids.some(id => isPresent(id, held));
  const wereAsked = (held: ClassSession) => {
    const { attendance_records: marks } = ofThoseExpected(held);
    return marks.some(({ student_id }) => ids.includes(student_id));
  };
  const lastAsked = earlier.find(wereAsked);
  const isOtherWeekday = (held: ClassSession) => daysSince(held) % 7 !== 0;
  const lately = earlier.filter(held => daysSince(held) <= RECENT_DAYS);
  const lastHere = lately.find(held => !isOtherWeekday(held));
  const cameLastHere = lastHere !== undefined && haveCome(lastHere);
  if (isAnyHere && cameLastHere) return false;
  const here = members.filter(child => isPresent(child.student_id, session));
  const cameAlong = here.filter(child => lastAsked && isPresent(child.student_id, lastAsked));
  // One class may have children of both days.
  const isOfBothDays =
    lastAsked &&
    !ownDaysBefore(session, earlier, sessions).includes(lastAsked) &&
    cameAlong.length < here.length;
  if (isAnyHere && isOfBothDays) return false;
  // Its own day may have been off for weeks.
  if (lastAsked && haveCome(lastAsked) && isOtherWeekday(lastAsked)) {
    const ofClass = new Set(members.map(({ student_id }) => student_id));
    const others = [...presentIds(session)].filter(id => !ofClass.has(id));
    // To an extra day come fewer than to the club's own.
    const cameThere = others.filter(id => isPresent(id, lastAsked));
    if (cameThere.length < others.length / 3) return true;
  }
  if (isAnyHere || ofThem.length === ids.length) return false;
  // All may have come together while its own day was off. A make-up or extra day now and then tells of no other weekday.
  const compared = earlier.filter(held => daysSince(held) <= 2 * RECENT_DAYS);
  const weeksOfOthers = new Set(compared.filter(isOtherWeekday).map(held => held.week_number));
  const besideOthers = compared.filter(
    held => !isOtherWeekday(held) && weeksOfOthers.has(held.week_number),
  );
  const came = compared.filter(haveCome);
  const cameAlongOnly = besideOthers.length > 1 && !besideOthers.some(haveCome);
  if (cameAlongOnly && came.some(isOtherWeekday) && !came.every(isOtherWeekday)) return true;
  const cameLately = lately.some(held => haveCome(held) && isOtherWeekday(held));
  // Latest first: rain may have kept the club from its own weekday for weeks.
  const onThisWeekday = earlier.filter(held => !isOtherWeekday(held)).map(haveCome);
  if (!cameLately || onThisWeekday[0]) return false;
  // Nobody may have marked it on a make-up day: then it goes on with the others of its level. Some clubs only begin together.
  const neverCame = onThisWeekday.length > 0 && !onThisWeekday.includes(true);
  return !isLevelHere || neverCame || earlier.length === 1;
}

/** Those of the children who come on its weekday: none where they begin with this session. */
function ownDaysBefore(
  session: ClassSession,
  earlier: readonly ClassSession[],
  sessions: readonly ClassSession[],
): readonly ClassSession[] {
  return firstDayOfOthers(session, sessions) ? [] : daysOfTheseChildren(session, earlier);
}

/** The days before on which somebody came, the latest first. */
function heldBefore(
  { session_date: day }: Pick<ClassSession, 'session_date'>,
  sessions: readonly ClassSession[],
): ClassSession[] {
  return sessions
    .filter(held => held.session_date < day && hasAnybodyCome(held))
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
}

function isInWeekAfter(next: string, day: string): boolean {
  const days = dayNumberOf(next) - dayNumberOf(day);
  return days > 0 && days < 7;
}

function isSame(a: ClassesAway, b: ClassesAway): boolean {
  return a === b || JSON.stringify(a) === JSON.stringify(b);
}
