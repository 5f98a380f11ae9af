import { localDateOf } from '../../../base/dates.ts';
import { listText } from '../../../base/figure-text.ts';
import { latestRealByStudent } from '../../assessment/placement/latest-results.ts';
import { decisionOnResult, latestPromotionDecisions } from '../../club/move-up/promotions.ts';
import { namesById } from '../../model/child-names.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';
import { childrenToGoBy, withRefusals } from './refused-moves.ts';

/** Names the children whose move up another device has decided on since, against what this one knew. */
export function movedTwice({
  local,
  bundle,
  isFollowing,
}: Pick<MergePreview, 'local' | 'bundle' | 'isFollowing'>): string[] {
  const { cohort, students, class_sessions } = local;
  if (!cohort) return [];
  const incoming = incomingLists(bundle);
  const heard = childrenToGoBy(bundle.kind, incoming, isFollowing);
  const after = withRefusals(local, incoming.class_sessions, cohort.start_date, heard).students;
  const refused = students.filter((child, i) => after[i] !== child);

  const there = latestPromotionDecisions(incoming.class_sessions);
  const results = [...local.assessments, ...incoming.assessments];
  const weekOf = ({ decided_at }: PromotionDecision) =>
    weekNumberOf(localDateOf(decided_at)!, cohort.start_date);
  const approved = students.filter(child => {
    const later = there.get(child.student_id);
    if (later?.decision !== 'APPROVED' || child.current_group !== later.from_group) return false;
    // A newer result, or sending the child again, ends a refusal; whoever decided there may have gone by that.
    const known = results.filter(
      ({ student_id, completed_at }) =>
        student_id === child.student_id && (completed_at ?? '') < later.decided_at,
    );
    const latest = latestRealByStudent(known).get(child.student_id);
    const here = decisionOnResult(child, latest, class_sessions);
    if (!here || here.decision === 'APPROVED' || later.decided_at <= here.decided_at) return false;
    // One of another week may be about the next move.
    return weekOf(later) === weekOf(here);
  });

  const names = namesById(students);
  const textOf = (children: readonly Student[], outcomeFor: (who: string) => string) => {
    if (children.length === 0) return [];
    const who = listText(children.map(child => names.get(child.student_id)!));
    return `Changed on another device: ${outcomeFor(who)}. Is that wrong? Change it in Session review or Edit classes.`;
  };
  return [
    // Some are in their new class already.
    textOf(refused, who => `the move up is taken back for ${who}`),
    textOf(approved, who => `${who} will move up`),
  ].flat();
}
