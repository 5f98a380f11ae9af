/*
 * Builds one overview row per live class, with its size, next lesson, recent attendance, sound
 * knowledge and open to-dos, and counts the active children who are in no live class. Marks are
 * grouped by child once for the whole club, and each row then picks those of its members. Lessons
 * come from two callbacks: the next one is displayed, while the latest one had decides which
 * sounds the class is measured on.
 */
import { percentOf } from '../../../base/figure-text.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { CATCH_UP_SKIP_SOUNDS } from '../../assessment/sounds/catch-up-groups.ts';
import type { SoundMatrix } from '../../assessment/sounds/sound-matrix.ts';
import { knownUpTo } from '../../course/calendar/course-outline.ts';
import type { LessonSlot } from '../../course/calendar/lesson-slots.ts';
import type { LessonRef } from '../../course/plan/lessons/block-lessons.ts';
import { normaliseSoundId } from '../../course/words/phonemes.ts';
import type { AttendanceRecord, ClassSession } from '../../model/class-session.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import type { Student } from '../../model/student.ts';
import { sortLiveTeams, type Team } from '../../model/team.ts';
import { isMentor } from '../../model/tiers.ts';
import type { Track } from '../../model/tracks.ts';
import { attendedSessions } from './attendance-figures.ts';

const ATTENDANCE_WEEKS = 4;

export const SECURE_SKIP_SOUNDS = CATCH_UP_SKIP_SOUNDS;

type ClassMatrix = Pick<SoundMatrix, 'students' | 'rows'>;

/**
 * Secure and checked count single sounds of single children, while children and checkedChildren
 * count heads; the percentage is secure out of checked.
 */
export interface SoundsSecure {
  /** Null while too few children were checked. */
  pct: number | null;
  secure: number;
  checked: number;
  children: number;
  checkedChildren: number;
}

export interface ClassOverviewRow {
  id: string;
  team: Pick<Team, 'team_id' | 'name' | 'level' | 'logo'>;
  level: Track;
  children: number;
  mentors: number;
  slot: Pick<LessonSlot, 'lesson' | 'lesson_no'> | null;
  pack?: ThemePackId;
  attendance: number | null;
  secure: SoundsSecure | null;
  todos: number;
}

export interface ClassOverviewInput {
  students: readonly Student[];
  teams: readonly Team[];
  sessions: readonly ClassSession[];
  today: string;
  matrix: ClassMatrix | null;
  todos: readonly { studentIds: readonly string[] }[];
  /** What the class takes next. */
  lessonOf: (team: Team) => LessonRef | null;
  /** The latest that it has had. */
  hadBy: (team: Team) => LessonId | null;
}

export function classOverviewRows(input: ClassOverviewInput): {
  rows: ClassOverviewRow[];
  unplaced: number;
} {
  const active = input.students.filter(child => child.active);
  const live = sortLiveTeams(input.teams);
  const attended = attendedSessions(input.sessions, input.today);
  // Grouped by child and not by class, so a child who changes class takes the recent marks along
  // to the new one.
  const marks = groupedBy(
    latestWeeks(attended).flatMap(session => session.attendance_records),
    ({ student_id }) => student_id,
  );
  const rows = live.map(team => {
    const members = active.filter(child => child.team_id === team.team_id);
    return classRow(team, members, marks, input);
  });
  const liveIds = new Set(live.map(team => team.team_id));
  // A child whose class is no longer live counts as unplaced too, although the child's record
  // still names that class.
  const unplaced = active.filter(child => !child.team_id || !liveIds.has(child.team_id));
  return {
    rows,
    unplaced: unplaced.length,
  };
}

function classRow(
  team: Team,
  members: readonly Student[],
  marks: ReadonlyMap<string, readonly AttendanceRecord[]>,
  { lessonOf, hadBy, matrix, todos }: ClassOverviewInput,
): ClassOverviewRow {
  const { team_id, name, level, logo } = team;
  const memberIds = members.map(child => child.student_id);
  const ids = new Set(memberIds);
  const lesson = lessonOf(team);
  // Null when the class has no next lesson. The pack is then left out of the row altogether, as
  // spreading null adds no key.
  const slot = lesson && { lesson: lesson.lesson, lesson_no: lessonNumber(lesson.lesson) };
  // Kept apart from the next lesson, so that a class isn't measured on sounds it has yet to meet.
  const last = hadBy(team);
  return {
    id: team_id,
    team: { team_id, name, level, logo },
    level,
    children: members.length,
    mentors: members.filter(isMentor).length,
    slot,
    ...(lesson && { pack: lesson.pack }),
    attendance: shareOfMarksPresent(memberIds.flatMap(id => marks.get(id) ?? [])),
    secure: taughtSoundsSecure(level, last && { lesson: last }, memberIds, matrix),
    todos: todos.filter(({ studentIds }) => studentIds.some(id => ids.has(id))).length,
  };
}

function latestWeeks(oldestFirst: readonly ClassSession[]): ClassSession[] {
  const latest = oldestFirst.at(-1)?.week_number ?? 0;
  // Counts back from the week of the newest session, not from today: with week 9 as the latest,
  // weeks 6 to 9 stay. Weeks without a session are not made up for by older ones.
  return oldestFirst.filter(({ week_number }) => week_number > latest - ATTENDANCE_WEEKS);
}

function shareOfMarksPresent(marks: readonly AttendanceRecord[]): number | null {
  // Divides by the marks and not by the roll, so a child without a mark on some day lowers
  // nothing: 3 present out of 4 marks is 75%.
  return percentOf(marks.filter(({ status }) => status === 'P').length, marks.length);
}

/** How secure a class is in the sounds it was taught; ADV learns no single sounds any more. */
export function taughtSoundsSecure(
  track: Track,
  slot: Pick<LessonSlot, 'lesson'> | null,
  memberIds: readonly string[],
  matrix: ClassMatrix | null,
): SoundsSecure | null {
  if (track === 'ADV' || !slot || !matrix) return null;
  // Sound ids are normalised so that they can match the sounds of the matrix rows.
  const taught = new Set(knownUpTo(track, slot.lesson).sounds.map(normaliseSoundId));
  const rows = matrix.rows.filter(
    ({ sound }) => taught.has(sound) && !SECURE_SKIP_SOUNDS.includes(sound),
  );
  // A column is the child's position in the matrix. Children who aren't in it give -1 and are
  // dropped here, but they still count in the class size below.
  const columns = memberIds.map(id => matrix.students.indexOf(id)).filter(index => index >= 0);
  // Sounds that were not checked are removed, so they count neither for nor against the class.
  const cellsByChild = columns.map(column =>
    rows.map(row => row.cells[column]).filter(cell => cell !== undefined && cell !== 'NONE'),
  );
  const cells = cellsByChild.flat();
  const secure = cells.filter(cell => cell === 'SECURE').length;
  // One checked sound is enough for a child to count as checked.
  const checkedChildren = cellsByChild.filter(checked => checked.length > 0).length;
  const children = memberIds.length;
  // The counts are returned even when the percentage is withheld, so a caller can still show how
  // many children were checked.
  const pct = tooFewChecked(checkedChildren, children) ? null : percentOf(secure, cells.length);
  return { pct, secure, checked: cells.length, children, checkedChildren };
}

/** Less than half the class says nothing about the class. */
export function tooFewChecked(checkedChildren: number, children: number): boolean {
  // Exactly half is enough: of 10 children, 5 checked give a percentage and 4 don't. Of 5 children
  // it takes 3.
  return checkedChildren * 2 < children;
}
