import type { Band } from '../../../base/levels.ts';
import type { Student } from '../../../club/rules/student.ts';
import type { Assessment } from '../../engine/placement/assessment-record.ts';

/**
 * Stores a result whose level a lead teacher has set (`overridePlacementGroup`), moves the child and
 * leaves an entry in the activity log, each only after the one before. Rejects with a sentence to show.
 */
export async function storeOverride(_record: Assessment, _band: Band): Promise<Student> {
  throw new Error('not written yet');
}
