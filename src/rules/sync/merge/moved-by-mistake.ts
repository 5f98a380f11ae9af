/*
 * Looks at the merged state for each child's latest decision and present class, then goes through
 * the results that takenOutThere finds. A text comes out only where an approved move rested on
 * such a result and the child is still in the class it led to.
 */
import { latestPromotionDecisions } from '../../club/move-up/promotions.ts';
import { namesById } from '../../model/child-names.ts';
import type { MergePreview } from './merge-bundle.ts';
import { takenOutThere } from './taken-out-there.ts';

/** Names the children whose move up was approved on a result that a phone has taken out since. */
export function movedByMistake({
  local,
  bundle,
  result,
}: Pick<MergePreview, 'local' | 'bundle' | 'result'>): string[] {
  // A failed merge gives no next state to read decisions or classes from.
  if (!result.ok) return [];
  const { students, class_sessions } = result.nextState;
  const decisions = latestPromotionDecisions(class_sessions);
  const groups = new Map(students.map(child => [child.student_id, child.current_group]));
  const names = namesById(students);
  return takenOutThere({ local, bundle }).flatMap(({ student_id, assessment_id }) => {
    const move = decisions.get(student_id);
    // The result may stand in either field of the decision. A child without a decision gives two
    // undefined entries, which match no id.
    const isReason = [move?.assessment_id, move?.latest_result_id].includes(assessment_id);
    if (!isReason || move?.decision !== 'APPROVED') return [];
    // Taken back, or in another class since.
    if (groups.get(student_id) !== move.to_group) return [];
    const name = names.get(student_id);
    return `The move up of ${name} was approved on a result that was taken out on the other device. Was the move up wrong? Then take it back in Session review. If ${name} is already in the new class, change the class.`;
  });
}
