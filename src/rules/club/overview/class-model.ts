import { withChecksDone } from '../../assessment/notes/triggers.ts';
import type { CatchUpResult } from '../../assessment/sounds/catch-up-groups.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import { classOfTeam } from '../../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig, Cohort } from '../../model/club-config.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Student } from '../../model/student.ts';
import { type Team, teamInSession } from '../../model/team.ts';
import { type BlockCountOf, sessionBlockCounts } from '../classes/block-counts.ts';
import { type ChildrenInSession, childrenInSessions } from '../classes/children-in-session.ts';
import { type ClassSlot, classSlotFor, slotLessonCode } from '../classes/class-lessons.ts';
import { classesOnDay } from '../classes/default-teams.ts';
import {
  type LessonFacts,
  lessonHadBy,
  packOfWeek,
  withComingLessons,
} from '../classes/session-lessons.ts';
import { planClassesOf } from '../classes/taught-levels.ts';
import { type ClassesData, classMembers, sessionMarks } from '../figures/classes-overview.ts';
import type { Profile } from '../sessions/session-adults.ts';
import { attendanceRate } from './class-attendance.ts';
import { classFollowUps } from './follow-ups/class-follow-ups.ts';
import type { FollowUps } from './follow-ups/follow-up.ts';
import { type GridCell, gridCell } from './grid-cell.ts';
import {
  dayOfColumn,
  type GridColumn,
  nextColumnOf,
  nextWeekOf,
  type SessionSplit,
  splitSessions,
} from './session-split.ts';

/** What every class of the classes screen is worked out from. */
export interface ClassesContext {
  config: ClubConfig;
  cohortStart: string;
  today: string;
  data: ClassesData;
  /** Those with a profile on this device. */
  teachers: readonly Profile[];
  /** What each class is taught, also at the sessions to come. */
  lessons: LessonFacts;
  seasons: SeasonRegistry;
  catchUp: CatchUpResult | null;
  split: SessionSplit;
  nextWeek: number;
  childrenIn: ChildrenInSession;
  blockCountOf: BlockCountOf;
}

export function classesContext(
  { config, start_date: cohortStart }: Pick<Cohort, 'config' | 'start_date'>,
  today: string,
  read: Pick<ClassesContext, 'data' | 'teachers' | 'seasons' | 'catchUp'>,
): ClassesContext {
  const { sessions, teams, students, assessments, diagnostics } = read.data;
  const observations = withChecksDone(read.data.observations, assessments, diagnostics, students);
  const split = splitSessions(sessions, today, cohortStart);
  const lessons = withComingLessons(
    { config, sessions },
    planClassesOf({ students, teams }),
    today,
  );
  const nextWeek = nextWeekOf(split);
  const data = { ...read.data, observations };
  const shown = { ...read, data, config, cohortStart, today, lessons, split, nextWeek };
  const blockCountOf = sessionBlockCounts({ config });
  return { ...shown, childrenIn: childrenInSessions(data), blockCountOf };
}

export interface ClassModel {
  team: Team;
  roster: readonly Student[];
  /** The whole club's: a name may be shared across classes. */
  everyone: readonly Student[];
  /** The lesson at the next session, and its code. */
  now: ClassSlot;
  nowText: string;
  /** The latest lesson that it has had. */
  had: LessonId | null;
  follow: FollowUps;
  /** Percent here over the latest sessions. */
  rate: number | null;
}

export function classModel(context: ClassesContext, team: Team): ClassModel {
  const { config, cohortStart, today, data, catchUp, split, nextWeek } = context;
  const roster = classMembers(data.students, team);
  const now = classSlotFor(context.lessons, team, dayOfColumn(nextColumnOf(split)));
  const had = lessonHadBy({ config, sessions: data.sessions }, classOfTeam(team), today);
  return {
    team,
    roster,
    everyone: data.students,
    now,
    nowText: slotLessonCode(config, now, nextWeek, team.level),
    had: had?.lesson ?? null,
    follow: classFollowUps({ ...data, config, cohortStart, today, roster, catchUp }),
    rate: attendanceRate(split.done, session => rosterAt(context, { team, roster }, session)),
  };
}

/** The class on a day to come: whoever moves up until then is in the new one. */
export function classToCome(
  context: ClassesContext,
  team: Team,
  session_date: string,
): { context: ClassesContext; model: ClassModel } {
  const { cohort_id } = team;
  const onDay = { ...context, data: classesOnDay(context.data, { session_date, cohort_id }) };
  return { context: onDay, model: classModel(onDay, team) };
}

/** Who was in the class in a session; for one to come, who is in it. */
export function rosterAt(
  { data, childrenIn }: ClassesContext,
  { team, roster }: Pick<ClassModel, 'team' | 'roster'>,
  session: ClassSession | null,
): readonly Student[] {
  const children = session ? childrenIn(session) : data.students;
  return children === data.students ? roster : classMembers(children, team);
}

/**
 * Whether the lesson of a club day is the class's own. One made later has those that most of its children had elsewhere,
 * and beginners had none.
 */
export function isOwnLesson(
  context: ClassesContext,
  model: Pick<ClassModel, 'team' | 'roster'>,
  { kind, session }: GridColumn,
): boolean {
  if (kind !== 'DONE' || rosterAt(context, model, session).length > 0) return true;
  const { roster } = model;
  const { of, checked_in } = sessionMarks(session!, roster, context.data.sessions);
  // Without marks, children who were there may have been typed in later.
  return !checked_in || of >= roster.length / 2;
}

export function cellAt(context: ClassesContext, model: ClassModel, column: GridColumn): GridCell {
  const { config, data } = context;
  const { session } = column;
  const team = teamInSession(model.team, session);
  const roster = rosterAt(context, model, session);
  // Of a class that was made later no block was ticked off.
  const isThere = session && roster.length > 0;
  const cell = gridCell({
    config,
    level: team.level,
    column,
    roster,
    sessions: data.sessions,
    lessons: context.lessons,
    observations: data.observations,
    blocks: isThere ? context.blockCountOf(session, classOfTeam(team)) : null,
    pack: packOfWeek(config, column.week),
    team,
  });
  return isOwnLesson(context, model, column) ? cell : { ...cell, lesson: '—' };
}
