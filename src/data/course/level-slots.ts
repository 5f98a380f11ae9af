import { levelSlots } from '../../rules/club/classes/session-lesson-set.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { type LessonSlots, trackSlots } from '../../rules/course/calendar/lesson-sets.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { loadClasses, loadClub } from '../load-club.ts';

/** The lesson of each track in a week. Many screens lean on it: on any failure the calendar answers. */
export async function loadLevelSlots(
  { cohort_id, config }: Pick<Cohort, 'cohort_id' | 'config'>,
  week: number,
): Promise<LessonSlots> {
  try {
    const [{ classSessions: sessions }, children] = await Promise.all([
      loadClub(cohort_id, ['classSessions']),
      loadClasses(cohort_id),
    ]);
    return levelSlots({ config, sessions }, week, planClassesOf(children));
  } catch {
    return trackSlots(config, week);
  }
}
