import { compareCodeUnits } from '../../../base/compare.ts';
import type { PlacementFormId } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from './assessment-record.ts';
import { isPlacementForm } from './placement-result.ts';

type ReadPlacement = Assessment & { form_id: PlacementFormId };

/**
 * The runs that count for nothing though the child has read in them: it would know the text when it is assessed again.
 * So it may where the result turned out to be another child's. The oldest come first.
 */
export function readWithoutResult(assessments: readonly Assessment[]): Assessment[] {
  return assessments
    .filter(run => run.status === 'ABANDONED' && run.verbal_assent_granted && !run.is_irr_practice)
    .sort((a, b) => compareCodeUnits(a.started_at, b.started_at));
}

/** The child's such runs since its latest result. */
export function runsReadSince(
  { student_id, last_assessed_at }: Student,
  assessments: readonly Assessment[],
): Assessment[] {
  return readWithoutResult(assessments).filter(
    run => run.student_id === student_id && run.started_at > (last_assessed_at ?? ''),
  );
}

export function placementReadSince(
  child: Student,
  assessments: readonly Assessment[],
): ReadPlacement | undefined {
  const isPlacement = (run: Assessment): run is ReadPlacement => isPlacementForm(run.form_id);
  return runsReadSince(child, assessments).filter(isPlacement).at(-1);
}

/** Tells of each child which placement form it has read last: the next one follows that. */
export function lastFormsRead(
  assessments: readonly Assessment[],
): (child: Student) => PlacementFormId | null {
  const runs = readWithoutResult(assessments);
  return child => placementReadSince(child, runs)?.form_id ?? child.last_form_used;
}
