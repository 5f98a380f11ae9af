import { clubCatchUpGroups } from '../../rules/assessment/sounds/catch-up-groups.ts';
import { soundMatrix, soundRows } from '../../rules/assessment/sounds/sound-matrix.ts';
import { lessonsHad } from '../../rules/club/classes/lessons-had.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import { countedWeeks } from '../../rules/course/calendar/club-cycles.ts';
import type { DashboardData, DashboardExtras } from '../../rules/dashboard/dashboard-data.ts';
import { compareByCode } from '../../rules/model/child-names.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { loadSoundEvidence } from '../assessment/sound-data.ts';

interface ExtrasInput {
  cohort: Cohort;
  data: DashboardData;
  today: string;
}

/** Goes on from the records that are shown: the quiz answers and class notes are still to be read. */
export async function loadDashboardExtras({
  cohort,
  data,
  today,
}: ExtrasInput): Promise<DashboardExtras> {
  const { config } = cohort;
  const children = withGroupsOfToday(data.students, data.teams)
    .filter(child => child.active)
    .sort(compareByCode);
  // As every other page: the next session may already lie in the next cycle, which has no results yet.
  const weeks = countedWeeks(config, weekNumberOf(today, cohort.start_date));
  const evidence = await loadSoundEvidence(cohort.cohort_id, weeks?.from, data);
  const ids = children.map(child => child.student_id);
  const matrix = soundMatrix(evidence, ids, soundRows(), weeks);
  const lessons = lessonsHad(cohort, data, today);
  const { groups } = clubCatchUpGroups(matrix, children, lessons);
  return { matrix, catchUpGroups: groups.length };
}
