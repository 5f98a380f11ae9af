import { compareCodeUnits } from '../../../base/compare.ts';
import { nextStamp } from '../../../base/stamps.ts';
import { newLearnerCode, normalizeLearnerCode } from '../../club/children/learner-codes.ts';
import type { Student } from '../../model/student.ts';
import type { StateOfClub } from '../bundle/build-bundles.ts';

/**
 * Two devices that each add a child give both the same next learner code: the one added later gets the next free one.
 * It keeps its stamps, as a new one would undo what another device has changed in the child.
 */
export function recodedChildren(
  { cohort, students }: Pick<StateOfClub, 'cohort' | 'students'>,
  now: string,
): Student[] {
  const inOrder = [...students].sort(
    (a, b) =>
      compareCodeUnits(a.created_at, b.created_at) || compareCodeUnits(a.student_id, b.student_id),
  );
  const given = new Set<string>();
  const codes = students.map(child => child.learner_code);
  return inOrder.flatMap(child => {
    const code = normalizeLearnerCode(child.learner_code);
    if (!given.has(code)) {
      given.add(code);
      return [];
    }
    const learner_code = newLearnerCode(cohort, codes);
    codes.push(learner_code);
    return [{ ...child, learner_code, learner_code_at: nextStamp(now, child.learner_code_at) }];
  });
}
