import type { Cohort } from '../../../base/club-config.ts';
import type { Seat } from '../../../base/club-constants.ts';
import { type SeatTeacher, seatTeachers } from '../../../club/data/club-records.ts';
import type { Student } from '../../../club/rules/children/student.ts';
import { session } from '../../../shell/session.ts';
import { getStore } from '../../../store/store.ts';
import type { Assessment } from '../../engine/placement/assessment-record.ts';
import { assessmentsOfChild } from '../finish-run.ts';

/** Everything that typing in a child's sheet looks at. */
export interface PaperChild {
  child: Student;
  cohort: Cohort;
  assessments: readonly Assessment[];
  seats: ReadonlyMap<Seat, SeatTeacher>;
}

/** Null when the child or the club is not on this device. */
export async function openPaper(studentId: string): Promise<PaperChild | null> {
  const { cohort } = session;
  const child = cohort && (await getStore().students.get(studentId));
  if (!child) return null;
  const [assessments, seats] = await Promise.all([assessmentsOfChild(child), seatTeachers()]);
  return { child, cohort, assessments, seats };
}
