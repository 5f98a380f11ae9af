/*
 * Finds the class a child belongs to now, and tells a child without a class from a club that has
 * no live classes yet.
 */
import { teamOfStudent } from '../../rules/club/classes/team-members.ts';
import type { Student } from '../../rules/model/student.ts';
import { isLiveTeam, type Team } from '../../rules/model/team.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

export interface ClassPlace {
  team: Team | null;
  /** The club has no classes before the end of its first day. */
  hasClasses: boolean;
}

export async function loadClassPlace({ student_id, cohort_id }: Student): Promise<ClassPlace> {
  // The child is read again by its id, because the one passed in may be out of date.
  const [child, { teams }] = await Promise.all([
    getStore().students.get(student_id),
    loadClub(cohort_id, ['teams']),
  ]);
  const team = child ? teamOfStudent(child, teams) : null;
  return { team, hasClasses: teams.some(isLiveTeam) };
}
