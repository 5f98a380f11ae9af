import { ChildGoneError } from '../../../base/errors.ts';
import type { Band } from '../../../base/levels.ts';
import { updateStudent } from '../../../club/data/students.ts';
import type { Student } from '../../../club/rules/children/student.ts';
import { GROUP_CODE_OF_TRACK } from '../../../course/calendar/tracks.ts';
import { writeAudit } from '../../../shell/write-audit.ts';
import { getStore } from '../../../store/store.ts';
import type { Assessment } from '../../engine/placement/assessment-record.ts';
import { setGroupFromResult } from '../../engine/placement/student-after-run.ts';
import { assessmentSaves } from '../save-queue.ts';

/** Where the level was set, as the activity log names it. */
export type OverridePlace = 'assessment result' | 'big assessment summary';

/**
 * Stores a result whose level a lead teacher has set (`overridePlacementGroup`), then moves the child,
 * then notes it in the activity log: each only after the one before. Fails with a sentence to show.
 */
export async function storeOverride(
  record: Assessment,
  band: Band,
  where: OverridePlace = 'assessment result',
): Promise<Student> {
  const { student_id, assessment_id, computed_result } = record;
  assessmentSaves.save(record);
  await assessmentSaves.flush();
  const at = getStore().nowIso();
  const child = await updateStudent(
    student_id,
    stored => setGroupFromResult(stored, record, at).student,
  );
  if (!child) throw new ChildGoneError();
  await writeAudit('GROUP_OVERRIDE', student_id, {
    from: computed_result?.recommended_group ?? null,
    to: GROUP_CODE_OF_TRACK[band],
    where,
    assessment_id,
  });
  return child;
}
