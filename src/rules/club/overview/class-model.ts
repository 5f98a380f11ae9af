/*
 * Works out what the classes screen shows, in two steps. `classesContext` does once what all
 * classes share: the notes brought up to date, the split of the sessions and the lessons to come.
 * `classModel` then adds one class's roster, lessons, follow-ups and rate, and `cellAt` uses
 * context and model together for one cell of the grid. A model and its cells should come from the
 * same context, as they rest on the same lessons and observations.
 */
import { withChecksDone } from '../../assessment/notes/triggers.ts';
import type { CatchUpResult } from '../../assessment/sounds/catch-up-groups.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import { classOfTeam } from '../../course/plan/lessons/block-lessons.ts';
import type { ClubConfig, Cohort } from '../../model/club-config.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { type BlockCountOf, sessionBlockCounts } from '../classes/block-counts.ts';
import { type ClassSlot, classSlotFor, slotLessonCode } from '../classes/class-lessons.ts';
import {
  type LessonFacts,
  lessonHadBy,
  packOfWeek,
  withComingLessons,
} from '../classes/session-lessons.ts';
import { planClassesOf } from '../classes/taught-levels.ts';
import { type ClassesData, classMembers } from '../figures/classes-overview.ts';
import type { Adult } from '../sessions/session-adults.ts';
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
  /**
   * The fields below are meant to be read together: split, lessons and next week are all derived
   * from the same sessions and the same day.
   */
  config: ClubConfig;
  cohortStart: string;
  today: string;
  data: ClassesData;
  /** Those with a profile on this device. */
  teachers: readonly Adult[];
  /** What each class is taught, also at the sessions to come. */
  lessons: LessonFacts;
  seasons: SeasonRegistry;
  catchUp: CatchUpResult | null;
  split: SessionSplit;
  nextWeek: number;
  blockCountOf: BlockCountOf;
}

/**
 * The derived values depend on today and the start date, so a new day or new records need a new
 * context.
 */
export function classesContext(
  { config, start_date: cohortStart }: Pick<Cohort, 'config' | 'start_date'>,
  today: string,
  read: Pick<ClassesContext, 'data' | 'teachers' | 'seasons' | 'catchUp'>,
): ClassesContext {
  const { sessions, teams, students, assessments, diagnostics } = read.data;
  // Done first, so that follow-ups and grid cells alike see a trigger as done once the check
  // exists, whatever the stored note says.
  const observations = withChecksDone(read.data.observations, assessments, diagnostics, students);
  const split = splitSessions(sessions, today, cohortStart);
  // Lessons at coming sessions are worked out for the club's classes together, from both students
  // and teams.
  const lessons = withComingLessons(
    { config, sessions },
    planClassesOf({ students, teams }),
    today,
  );
  const nextWeek = nextWeekOf(split);
  const data = { ...read.data, observations };
  const blockCountOf = sessionBlockCounts({ config });
  // `data` has to come after the spread of `read`, or the observations as they were stored would
  // take its place.
  return { ...read, data, config, cohortStart, today, lessons, split, nextWeek, blockCountOf };
}

export interface ClassModel {
  team: Team;
  roster: readonly Student[];
  /** The lesson at the next session, and its code. */
  now: ClassSlot;
  nowText: string;
  /** The latest lesson that it has had. */
  had: LessonId | null;
  follow: FollowUps;
  /** Percent here over the latest sessions. */
  rate: number | null;
}

/**
 * The roster is found once and handed to the follow-ups and the rate, so both speak of the same
 * children: those in the class now.
 */
export function classModel(context: ClassesContext, team: Team): ClassModel {
  const { config, cohortStart, today, data, catchUp, split, nextWeek } = context;
  const roster = classMembers(data.students, team);
  // This looks ahead to the next column, while `had` looks back from today over the sessions as
  // stored.
  const now = classSlotFor(context.lessons, team, dayOfColumn(nextColumnOf(split)));
  const had = lessonHadBy({ config, sessions: data.sessions }, classOfTeam(team), today);
  return {
    team,
    roster,
    now,
    nowText: slotLessonCode(config, now, nextWeek, team.level),
    had: had?.lesson ?? null,
    follow: classFollowUps({ ...data, config, cohortStart, today, roster, catchUp }),
    rate: attendanceRate(split.done, roster),
  };
}

/**
 * Takes the finished model so that the cell counts the same roster as the rest of the class page.
 */
export function cellAt(
  context: ClassesContext,
  { team, roster }: ClassModel,
  column: GridColumn,
): GridCell {
  const { config, data } = context;
  // A column may have no session, and then no blocks are counted for the cell. The pack goes by
  // the week of the column, which is there in either case.
  const { session } = column;
  return gridCell({
    config,
    level: team.level,
    column,
    roster,
    sessions: data.sessions,
    lessons: context.lessons,
    observations: data.observations,
    blocks: session && context.blockCountOf(session, classOfTeam(team)),
    pack: packOfWeek(config, column.week),
    team,
  });
}
