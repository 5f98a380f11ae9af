import { neverPlaced } from '../../assessment/hub/assessment-blocks.ts';
import { presentChildren } from '../../assessment/queue/present-children.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import type { ClubChildren } from '../classes/taught-levels.ts';
import { teamOfStudent } from '../classes/team-members.ts';

type Marks = Pick<ClassSession, 'attendance_records'>;

/** The results of all who came are here, and used: there is nothing left to merge. */
export function isEverybodyInClass(session: Marks, records: ClubChildren): boolean {
  const present = presentChildren(session, records.students);
  return present.length > 0 && stillWithoutClass(session, records).length === 0;
}

/** As far as this device knows. */
export function isEverybodyPlaced(session: Marks, { students }: ClubChildren): boolean {
  const present = presentChildren(session, students);
  return present.length > 0 && neverPlaced(present).length === 0;
}

/** Those who came and have no result here yet, or no class. */
export function stillWithoutClass(session: Marks, { students, teams }: ClubChildren): Student[] {
  return presentChildren(session, students).filter(
    child => !child.last_assessed_at || !teamOfStudent(child, teams),
  );
}
