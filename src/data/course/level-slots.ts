import { levelSlots } from '../../rules/club/classes/session-lesson-set.ts';
import { type LessonSlots, trackSlots } from '../../rules/course/calendar/lesson-sets.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { loadClub } from '../load-club.ts';

/** The lesson of each track in a week. Many screens lean on it: on any failure the calendar answers. */
export async function loadLevelSlots(
  { cohort_id, config }: Pick<Cohort, 'cohort_id' | 'config'>,
  week: number,
): Promise<LessonSlots> {
  try {
    const { classSessions, teams } = await loadClub(cohort_id, ['classSessions', 'teams']);
    return levelSlots(config, week, classSessions, teams);
  } catch {
    return trackSlots(config, week);
  }
}
