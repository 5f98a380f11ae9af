/*
 * Builds one plain object for the dashboard cards from the records already read, the adult's
 * permissions and today's date. The next open session and the next club day are worked out first,
 * because the week, the to-dos, the strip and the class rows rest on them. The to-dos are filtered
 * by permission before the class rows receive them, so a row is given no to-do that the adult may
 * not open. The two helpers below prepare the assessment list and the print counts that the to-dos
 * need.
 */
import { isOneOf } from '../../base/fields.ts';
import { currentWave } from '../assessment/big/assessment-windows.ts';
import { doChecksWait } from '../assessment/hub/assessment-blocks.ts';
import { nextPlacementForm } from '../assessment/placement/placement-result.ts';
import { sessionQueueRows } from '../assessment/queue/session-queue.ts';
import { masteryWatchIds } from '../assessment/sounds/mastery.ts';
import { lessonHadBy, lessonOfClassOnDay, packOfWeek } from '../club/classes/session-lessons.ts';
import { classOverviewRows } from '../club/figures/class-figures.ts';
import { childrenToHearAgain } from '../club/move-up/to-hear-again.ts';
import { staffModeOf } from '../club/sessions/session-adults.ts';
import { nextClubDay, nextOpenSession } from '../club/sessions/session-days.ts';
import { nextSessionStrip } from '../club/sessions/session-strip.ts';
import { classOfTeam } from '../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../model/class-session.ts';
import type { ClubConfig, Cohort } from '../model/club-config.ts';
import type { Student } from '../model/student.ts';
import { lessonTrackOf } from '../model/tiers.ts';
import type { DashboardData, DashboardExtras } from './dashboard-data.ts';
import { dashboardTodos } from './dashboard-todos.ts';
import { daysSince } from './records-todos.ts';
import { type TodoAction, todoPath } from './todo.ts';

export interface DashboardInput {
  data: DashboardData;
  cohort: Pick<Cohort, 'config' | 'start_date'>;
  today: string;
  /** Null until they have been read. */
  extras: DashboardExtras | null;
  /** Whether the adult may open a page. */
  can: (path: string) => boolean;
  phonePacks: number;
  /** The way to the newer list, on a device that gets its sessions from another one. */
  listFrom?: TodoAction | null;
}

export type DashboardModel = ReturnType<typeof dashboardModel>;

/** What the cards of the dashboard are drawn from, but for the tiles and the charts. */
export function dashboardModel(input: DashboardInput) {
  const { data, cohort, today, extras, can, phonePacks, listFrom } = input;
  const { sessions, students, teachers, teams, assessments: placements } = data;
  const { config } = cohort;
  const next = nextOpenSession(sessions, today);
  // Read without a null check, unlike next: the week, its pack and each class's lesson come from
  // here, so they are there even when no open session exists.
  const clubDay = nextClubDay(sessions, today, cohort.start_date);
  const week = clubDay.week_number;
  // The spread comes first so that the later keys win: unexported is replaced by a copy with the
  // age in days. The assessments go in under the name placements, which the to-dos read.
  const todos = dashboardTodos({
    ...data,
    today,
    config,
    placements,
    phonePacks,
    listFrom,
    assessmentList: next && stillToAssess(next, data, config),
    print: printWork(students, extras),
    unexported: {
      ...data.unexported,
      oldestDays: daysSince(data.unexported.oldest, today),
    },
  }).filter(todo => can(todoPath(todo)));

  return {
    next,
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
      // What a class has had is looked up as of today, while its coming lesson above is looked up
      // for the club day.
      hadBy: team => lessonHadBy({ config, sessions }, classOfTeam(team), today)?.lesson ?? null,
    }),
  };
}

/** A big assessment takes the place of the placement list. */
function stillToAssess(session: ClassSession, data: DashboardData, config: ClubConfig) {
  if (currentWave(config, session.week_number)) return null;
  // Past this point null still means that there is no list to show, as when the checks wait or no
  // queue comes back; an empty array means that a queue exists and nobody is left in it.
  const { students, assessments, deviceLastForm, sessions } = data;
  const staff_mode = staffModeOf(session, data.staffMode);
  const blocks = session.club_plan?.blocks ?? [];
  if (doChecksWait(session, { staff_mode, blocks }, students)) return null;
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
  // Inactive children are dropped here even if the queue holds them. Of three rows, one DONE, one
  // inactive and one active but unfinished, only the last child's id is returned.
  const open = queue?.rows.filter(({ status, student }) => student.active && status !== 'DONE');
  return open?.map(({ student }) => student.student_id) ?? null;
}

function printWork(children: readonly Student[], extras: DashboardExtras | null) {
  const catchUpGroups = extras?.catchUpGroups ?? null;
  // Null means not read yet, so no print work is given. A count of 0 is a real answer and passes
  // through.
  if (catchUpGroups === null) return null;
  const missionCards = children.filter(
    child => child.active && isOneOf(['INT', 'ADV'], lessonTrackOf(child)),
  ).length;
  return { missionCards, catchUpGroups };
}
