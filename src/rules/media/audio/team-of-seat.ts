import type { ClassSession } from '../../model/class-session.ts';
import { type PhonicsTeam, phonicsTeamOf, type Seat } from '../../model/club-constants.ts';

/** The phonics team of the group that an adult leads in a session. */
export function teamOfSeat(
  session: Pick<ClassSession, 'teacher_roles'> | null,
  seat: Seat | null,
): PhonicsTeam | null {
  return session && seat && phonicsTeamOf(session.teacher_roles[seat].core_group);
}
