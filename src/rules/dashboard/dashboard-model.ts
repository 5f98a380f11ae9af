import { isOneOf } from '../../base/fields.ts';
import { currentWave } from '../assessment/big/assessment-windows.ts';
import { neverPlaced } from '../assessment/hub/assessment-blocks.ts';
import { nextPlacementForm } from '../assessment/placement/placement-result.ts';
import { expectedChildren } from '../assessment/queue/present-children.ts';
import { sessionQueueRows } from '../assessment/queue/session-queue.ts';
import { masteryWatchIds } from '../assessment/sounds/mastery.ts';
import { classesOnDay } from '../club/classes/default-teams.ts';
import { lessonHadBy, lessonOfClassOnDay, packOfWeek } from '../club/classes/session-lessons.ts';
import { classOverviewRows } from '../club/figures/class-figures.ts';
import { childrenToHearAgain } from '../club/move-up/to-hear-again.ts';
import { nextClubDay, nextOpenSession } from '../club/sessions/session-days.ts';
import { nextSessionStrip } from '../club/sessions/session-strip.ts';
import { classOfTeam } from '../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../model/class-session.ts';
import type { ClubConfig, Cohort } from '../model/club-config.ts';
import { lessonTrackOf } from '../model/tiers.ts';
import type { DashboardData, DashboardExtras } from './dashboard-data.ts';
import { dashboardTodos } from './dashboard-todos.ts';
import { daysSince } from './records-todos.ts';
import { type TodoAction, todoPath } from './todo.ts';

export interface DashboardInput {
  data: DashboardData;
  cohort: Pick<Cohort, 'cohort_id' | 'config' | 'start_date'>;
  today: string;
  /** Null until they have been read. */
  extras: DashboardExtras | null;
  /** Whether the adult may open a page. */
  can: (path: string) => boolean;
  mayApproveMoves: boolean;
  mayMergeResults: boolean;
  phonePacks: number;
  /** The way to the newer list, on a device that gets its sessions from another one. */
  listFrom?: TodoAction | null;
  /** Who is signed in: such a device knows the results of its own adult only. */
  teacherId?: string;
}

export type DashboardModel = ReturnType<typeof dashboardModel>;

/** What the cards of the dashboard are drawn from, but for the tiles and the charts. */
export function dashboardModel(input: DashboardInput) {
  const { data, cohort, today, extras, can, phonePacks, listFrom } = input;
  const { mayApproveMoves, mayMergeResults } = input;
  const { sessions, students, teachers, teams, assessments: placements } = data;
  const { config } = cohort;
  const next = nextOpenSession(sessions, today);
  const clubDay = nextClubDay(sessions, today, cohort.start_date);
  const week = clubDay.week_number;
  const onClubDay = classesOnDay(
    { students, teams },
    { session_date: clubDay.session_date, cohort_id: cohort.cohort_id },
  );
  const missionCards = onClubDay.students.filter(
    child => child.active && isOneOf(['INT', 'ADV'], lessonTrackOf(child)),
  ).length;
  const todos = dashboardTodos({
    ...data,
    today,
    config,
    placements,
    phonePacks,
    mayApproveMoves,
    mayMergeResults,
    listFrom,
    askedChecks: extras?.askedChecks,
    lostBooks: extras?.lostBooks,
    assessmentList: next && stillToAssess(next, data, config),
    print: printWork(extras, missionCards),
    unexported: {
      ...data.unexported,
      oldestDays: daysSince(data.unexported.oldest, today),
    },
  }).filter(todo => can(todoPath(todo)));

  return {
    next,
    /** How many children need a mission card at today's session; null on any other day. */
    cardsToday: next?.session_date === today ? missionCards : null,
    toPlaceToday: next?.session_date === today ? toPlaceOnFirstDay(next, input) : 0,
    week,
    pack: packOfWeek(config, week),
    todos,
    strip: nextSessionStrip({ next, teachers, students, staffMode: data.staffMode }),
    classes: classOverviewRows({
      students,
      teams,
      sessions,
      today,
      todos,
      matrix: extras?.matrix ?? null,
      lessonOf: team => lessonOfClassOnDay({ config, sessions }, classOfTeam(team), clubDay),
      hadBy: team => lessonHadBy({ config, sessions }, classOfTeam(team), today)?.lesson ?? null,
    }),
  };
}

/** The first day has lists of its own in place of the placement list: without a number it looks as if all was done. */
function toPlaceOnFirstDay(session: ClassSession, { data, cohort }: DashboardInput): number {
  const isRound = currentWave(cohort.config, session.week_number);
  if (session.mode !== 'WEEK1_BASELINE' || isRound) return 0;
  return neverPlaced(expectedChildren(session, data.students)).length;
}

/** A big assessment takes the place of the placement list. */
function stillToAssess(session: ClassSession, data: DashboardData, config: ClubConfig) {
  if (currentWave(config, session.week_number)) return null;
  const { students, assessments, deviceLastForm, sessions } = data;
  const queue = sessionQueueRows({
    session,
    students,
    assessments,
    config,
    deviceLastForm,
    chooseForm: nextPlacementForm,
    hearFirst: childrenToHearAgain(students, sessions),
    watchFirst: masteryWatchIds(students),
  });
  const open = queue?.rows.filter(({ status, student }) => student.active && status !== 'DONE');
  return open?.map(({ student }) => student.student_id) ?? null;
}

function printWork(extras: DashboardExtras | null, missionCards: number) {
  const catchUpGroups = extras?.catchUpGroups ?? null;
  return catchUpGroups === null ? null : { missionCards, catchUpGroups };
}
