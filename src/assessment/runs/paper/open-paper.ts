import {
  type AssessedChild,
  loadAssessedChild,
} from '../../../data/assessment/child-assessments.ts';
import { type SeatTeacher, seatTeachers } from '../../../data/club/club-records.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import { session } from '../../../shell/session/session.ts';

/** Everything that typing in a child's sheet looks at. */
export interface PaperChild extends AssessedChild {
  cohort: Cohort;
  seats: ReadonlyMap<Seat, SeatTeacher>;
}

/** Null when the child or the club is not on this device. */
export async function openPaper(studentId: string): Promise<PaperChild | null> {
  const { cohort } = session;
  const [assessed, seats] = await Promise.all([loadAssessedChild(studentId), seatTeachers()]);
  return cohort && assessed && { ...assessed, cohort, seats };
}
