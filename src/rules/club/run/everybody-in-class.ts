import { presentChildren } from '../../assessment/queue/present-children.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubChildren } from '../classes/taught-levels.ts';
import { teamOfStudent } from '../classes/team-members.ts';

/** The results of all who came are here, and used: there is nothing left to merge. */
export function isEverybodyInClass(
  session: Pick<ClassSession, 'attendance_records'>,
  { students, teams }: ClubChildren,
): boolean {
  const present = presentChildren(session, students);
  const isSettled = present.every(child => child.last_assessed_at && teamOfStudent(child, teams));
  return present.length > 0 && isSettled;
}
