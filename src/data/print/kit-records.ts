import type { LessonSlots } from '../../rules/course/calendar/lesson-sets.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import { loadClub } from '../load-club.ts';

/* What the print kits read. They write nothing. */

/** In name order, also those who have left. */
export async function loadKitChildren(club: Cohort | null): Promise<Student[]> {
  if (!club) return [];
  const { students } = await loadClub(club.cohort_id, ['students']);
  const { compare } = new Intl.Collator();
  return students.toSorted((a, b) => compare(a.display_name, b.display_name));
}

/** The lessons that the sessions really give. Working them out takes all lesson texts. */
export async function loadKitSlots(club: Cohort | null, week: number): Promise<LessonSlots | null> {
  if (!club) return null;
  const { loadLevelSlots } = await import('../course/level-slots.ts');
  return loadLevelSlots(club, week);
}
