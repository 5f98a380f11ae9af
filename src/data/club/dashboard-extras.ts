import { messageOf } from '../../base/message-of.ts';
import { clubCatchUpGroups } from '../../rules/assessment/sounds/catch-up-groups.ts';
import { soundMatrix, soundRows } from '../../rules/assessment/sounds/sound-matrix.ts';
import { lessonsHad } from '../../rules/club/classes/lessons-had.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import { nextOpenSession } from '../../rules/club/sessions/session-days.ts';
import { countedWeeks } from '../../rules/course/calendar/club-cycles.ts';
import { libraryStoryId } from '../../rules/course/story/story-sequence.ts';
import type { DashboardData, DashboardExtras } from '../../rules/dashboard/dashboard-data.ts';
import { compareByCode } from '../../rules/model/child-names.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { lostBookProblems } from '../../rules/planning/builder/lost-books.ts';
import { loadAskedChecks } from '../assessment/asked-checks.ts';
import { loadSoundEvidence } from '../assessment/sound-data.ts';

interface ExtrasInput {
  cohort: Cohort;
  data: DashboardData;
  today: string;
}

/** Goes on from the records that are shown: the quiz answers and class notes are still to be read. */
export async function loadDashboardExtras(input: ExtrasInput): Promise<DashboardExtras> {
  const { cohort, data } = input;
  const [askedChecks, lostBooks, sounds] = await Promise.all([
    loadAskedChecks(cohort.cohort_id, { ...data, results: data }).catch(messageOf),
    findLostBooks(input),
    loadSounds(input).catch((error: unknown) => ({
      matrix: null,
      catchUpGroups: null,
      failure: messageOf(error),
    })),
  ]);
  return { askedChecks, lostBooks, ...sounds };
}

/** The library is read only for a plan with one of its books. */
async function findLostBooks({ cohort, data, today }: ExtrasInput): Promise<string[]> {
  const { config } = cohort;
  const { club_plan: plan } = nextOpenSession(data.sessions, today) ?? {};
  if (!plan?.blocks.some(block => block.enabled && libraryStoryId(block, config))) return [];
  try {
    const { listStories } = await import('../stories/device-stories.ts');
    const packs = (await listStories()).map(({ pack }) => pack);
    const bookOf = (id: string) => packs.find(({ story_id }) => story_id === id) ?? null;
    return lostBookProblems(plan.blocks, config, bookOf);
  } catch (error) {
    // The planner says so, too.
    console.error('Could not read the picture books', error);
    return [];
  }
}

async function loadSounds({ cohort, data, today }: ExtrasInput) {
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
