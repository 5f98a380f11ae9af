import { teamOfStudent } from '../../rules/club/classes/team-members.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { isLiveTeam, type Team } from '../../rules/model/team.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { type DeviceFacts, loadDeviceFacts } from '../this-device.ts';

export interface ClassPlace extends DeviceFacts {
  team: Team | null;
  /** The club has no classes before the end of its first day. */
  hasClasses: boolean;
  sessions: readonly ClassSession[];
}

export async function loadClassPlace({ student_id, cohort_id }: Student): Promise<ClassPlace> {
  const [child, { teams, classSessions: sessions }, facts] = await Promise.all([
    getStore().students.get(student_id),
    loadClub(cohort_id, ['teams', 'classSessions']),
    loadDeviceFacts(),
  ]);
  const team = child ? teamOfStudent(child, teams) : null;
  return { ...facts, team, hasClasses: teams.some(isLiveTeam), sessions };
}
