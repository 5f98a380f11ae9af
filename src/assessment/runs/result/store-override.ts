import { giveGroupOfResult } from '../../../data/assessment/child-assessments.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import type { Student } from '../../../rules/model/student.ts';
import { session } from '../../../shell/session/session.ts';
import { writeAudit } from '../../../shell/session/write-audit.ts';
import { assessmentSaves } from '../assessment-saves.ts';

/** Where the level was set, as the activity log names it. */
export type OverridePlace = 'assessment result' | 'big assessment summary';

/**
 * Stores a result whose level a lead teacher has set (`overridePlacementGroup`), then moves the child,
 * then notes a move in the activity log: each only after the one before. Fails with a sentence to show.
 */
export async function storeOverride(
  record: Assessment,
  { current_group: from }: Student,
  where: OverridePlace,
): Promise<Student> {
  const { student_id, assessment_id } = record;
  // The work may be done later, with another adult signed in.
  const { teacher } = session;
  const stored = await assessmentSaves.load(assessment_id);
  if (stored?.status === 'ABANDONED') {
    throw new Error('Meanwhile this result was taken out of the child’s record.');
  }
  assessmentSaves.save(record);
  return assessmentSaves.onceStored(record, 'level', async () => {
    const child = await giveGroupOfResult(record);
    const to = child.current_group;
    if (to !== from) {
      await writeAudit('GROUP_OVERRIDE', student_id, { from, to, where, assessment_id }, teacher);
    }
    return child;
  });
}
