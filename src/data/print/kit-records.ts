import { localDate } from '../../base/dates.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import { byChildName } from '../../rules/model/child-names.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import { withGroupsOfSeason } from '../../rules/print/season-groups.ts';
import { loadClub } from '../load-club.ts';

/* What the print kits read. They write nothing. */

/** In name order, also those who have left. */
export async function loadKitChildren(club: Cohort | null): Promise<Student[]> {
  if (!club) return [];
  const { students, teams } = await loadClub(club.cohort_id, ['students', 'teams']);
  return withGroupsOfToday(students, teams).sort(byChildName);
}

/** The same with the levels of the lessons that they had this season. A device that follows another lacks some days. */
export async function loadCertificateChildren(
  club: Cohort | null,
  isFollowing: boolean,
): Promise<Student[]> {
  if (!club) return [];
  const tables = ['students', 'teams', 'classSessions', 'assessments'] as const;
  const { classSessions: sessions, ...records } = await loadClub(club.cohort_id, tables);
  const startDate = isFollowing ? club.start_date : undefined;
  return withGroupsOfSeason({ ...records, sessions }, localDate(), startDate).sort(byChildName);
}
