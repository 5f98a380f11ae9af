import { type SeatTeacher, seatTeachers } from '../../../data/club/club-records.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import type { Student } from '../../../rules/model/student.ts';
import { session } from '../../../shell/session/session.ts';
import { getStore } from '../../../store/store.ts';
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
