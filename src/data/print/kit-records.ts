import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import { byChildName } from '../../rules/model/child-names.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import { loadClub } from '../load-club.ts';

/* What the print kits read. They write nothing. */

/** In name order, also those who have left. */
export async function loadKitChildren(club: Cohort | null): Promise<Student[]> {
  if (!club) return [];
  const { students, teams } = await loadClub(club.cohort_id, ['students', 'teams']);
  return withGroupsOfToday(students, teams).sort(byChildName);
}
