import { messageOf } from '../../base/message-of.ts';
import { catchUpGroups, catchUpMaxGroups } from '../../rules/assessment/sounds/catch-up-groups.ts';
import { soundMatrix, soundRows } from '../../rules/assessment/sounds/sound-matrix.ts';
import { compareByCode } from '../../rules/club/children/roster-search.ts';
import { trackLessonsOfWeek } from '../../rules/club/classes/session-lesson-set.ts';
import { nextOpenSession } from '../../rules/club/sessions/session-days.ts';
import { activeMentors } from '../../rules/course/buddies/mentors.ts';
import { clubSkinForWeek, cycleWeeks } from '../../rules/course/calendar/club-cycles.ts';
import { THEMED_PACKS } from '../../rules/course/lesson/lesson-titles.ts';
import {
  classLessonForSession,
  classOfTeam,
} from '../../rules/course/plan/lessons/block-lessons.ts';
import type { DashboardData, DashboardExtras } from '../../rules/dashboard/dashboard-data.ts';
import { dashboardWeek } from '../../rules/dashboard/dashboard-model.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { loadSoundEvidence } from '../assessment/sound-data.ts';

interface ExtrasInput {
  cohort: Cohort;
  data: DashboardData;
  today: string;
}

/** Goes on from the records that are shown: only the quiz answers are still to be read. */
export async function loadDashboardExtras(input: ExtrasInput): Promise<DashboardExtras> {
  const sounds = await loadSounds(input).catch((error: unknown) => ({
    matrix: null,
    catchUpGroups: null,
    failure: messageOf(error),
  }));
  const teamLessons = lessonsOfNextSession(input);
  return { ...sounds, ...(teamLessons && { teamLessons }) };
}

async function loadSounds({ cohort, data, today }: ExtrasInput) {
  const { config } = cohort;
  const { sessions, teams } = data;
  const week = dashboardWeek(sessions, today, cohort.start_date);
  const children = data.students.filter(child => child.active).sort(compareByCode);
  const weeks = cycleWeeks(config, week);
  const matrix = soundMatrix(
    await loadSoundEvidence(cohort.cohort_id, weeks?.from, data),
    children.map(child => child.student_id),
    soundRows(),
    weeks,
  );
  const { groups } = catchUpGroups(matrix, children, {
    maxGroups: catchUpMaxGroups(activeMentors(children).length),
    lessons: trackLessonsOfWeek(config, week, sessions, teams),
  });
  return { matrix, catchUpGroups: groups.length };
}

function lessonsOfNextSession({ cohort: { config }, data, today }: ExtrasInput) {
  const { sessions, teams } = data;
  const session = nextOpenSession(sessions, today);
  if (!session) return null;
  const pack = clubSkinForWeek(config, session.week_number, THEMED_PACKS);
  return new Map(
    teams.map(team => [
      team.team_id,
      classLessonForSession({ config, session, cls: classOfTeam(team), pack, sessions }),
    ]),
  );
}
