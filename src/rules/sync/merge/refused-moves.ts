import { localDateOf } from '../../../base/dates.ts';
import {
  isStillThere,
  isYetToMove,
  latestPromotionDecisions,
  promotionDecisionsOf,
  takeBackMove,
} from '../../club/move-up/promotions.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import type { BundleKind } from '../bundle/sync-bundle.ts';
import type { RecordLists } from '../cohort-state.ts';
import { editOf } from './child-edits.ts';
import { withDecision } from './decided-moves.ts';
import { withSeatingOf } from './record-rules.ts';

/**
 * A device's children once it has heard of the other's refusals: a move up that was approved here is taken back. That
 * comes before the copies are compared, or the approved one would win as the later change.
 *
 * `others` are the other device's sessions, `there` its children. Whoever is still in the old group there is so here
 * again, however late that is heard: the adult who refused may not have known of the approval. Where the other device
 * sent no children, only a move is taken back that hasn't begun, or that the refusal names.
 */
export function withRefusals<Lists extends Pick<RecordLists, 'students' | 'class_sessions'>>(
  lists: Lists,
  others: readonly ClassSession[],
  clubStart: string,
  there: readonly Student[] = [],
): Lists {
  const news = latestPromotionDecisions(others);
  if (news.size === 0) return lists;
  // The refusal may have come before, with results alone, and is then the latest decision here, too.
  const approvals = latestPromotionDecisions(lists.class_sessions, 'APPROVED');
  const copies = new Map(there.map(child => [child.student_id, child]));
  const students = lists.students.map(child => {
    const [approval, refusal] = [approvals, news].map(made => made.get(child.student_id));
    if (!approval || !refusal || refusal.decision === 'APPROVED') return child;
    if (refusal.decided_at <= approval.decided_at) return child;
    const isArrangedSince = editOf(child, 'current_group').updated_at > refusal.decided_at;
    if (isArrangedSince) return child;

    const back = takeBackMove(child, approval, refusal);
    const copy = copies.get(child.student_id);
    if (!copy) {
      const isMeant = isAboutMove(refusal, child, approval, lists.class_sessions, clubStart);
      return isMeant ? withDecision(child, back) : child;
    }
    // Of a child who has moved up there, too, the next move was refused.
    const isRefused = child.current_group === approval.to_group && isStillThere(copy, approval);
    return isRefused ? withDecision(child, withSeatingOf(copy, back)) : child;
  });
  return { ...lists, students };
}

/**
 * Whether another device's refusal is about this move, and nothing was decided here since. “Take it back” says so itself,
 * also where the child has been in its new class on a day of which that device hadn't heard.
 */
function isAboutMove(
  refusal: PromotionDecision,
  child: Student,
  approval: PromotionDecision,
  sessions: readonly ClassSession[],
  clubStart: string,
): boolean {
  if (latestPromotionDecisions(sessions).get(child.student_id) !== approval) return false;
  const { takes_back } = refusal;
  if (takes_back) return takes_back === approval.to_group && takes_back === child.current_group;
  const { week_number: week } = sessions.find(held =>
    promotionDecisionsOf(held).includes(approval),
  )!;
  const day = localDateOf(refusal.decided_at)!;
  return isYetToMove(child, approval, sessions, { week, clubStart, day });
}

/**
 * The children of a bundle who tell `withRefusals` who stayed in the old group. A phone's list doesn't: it may not have
 * heard of the classes on the laptop.
 */
export function childrenToGoBy(
  kind: BundleKind,
  { students }: Pick<RecordLists, 'students'>,
  isFollowing = false,
): readonly Student[] {
  return kind === 'ROSTER' && !isFollowing ? [] : students;
}
