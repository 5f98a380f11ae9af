import { groupedBy } from '../../../base/grouped-by.ts';
import { isForItsSounds, mayBeSentUp } from '../../assessment/queue/waits-for-approval.ts';
import { latestPromotionDecisions, withWatchFlag } from '../../club/move-up/promotions.ts';
import { setFollowUpContacted } from '../../club/sessions/attendance.ts';
import { hasStoppedComing, isPresent } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { trackOfGroupCode } from '../../model/tracks.ts';
import type { StateOfClub } from '../bundle/build-bundles.ts';
import type { ChildMark } from '../bundle/sync-bundle.ts';
import { editsOf, isSamePart } from './child-edits.ts';
import type { MarkedPart } from './child-marks.ts';
import { withDecision } from './decided-moves.ts';
import { compareTimes } from './pick-newer.ts';

type Rule = (child: Student, mark: ChildMark, sessions: readonly ClassSession[]) => Student;

/** Each gives the child as it is where the mark no longer holds. */
const RULES: Readonly<Record<MarkedPart, Rule>> = {
  /**
   * The review here asks for the lead teacher's yes. Not where somebody has decided on the child since, nor where it has
   * moved, which the phone may not have heard: a yes would now be for the next level.
   */
  watch(child, { group, is_over, marked_at }, sessions) {
    if (!group || trackOfGroupCode(group) !== trackOfGroupCode(child.current_group)) return child;
    if (!mayBeSentUp(child) || (is_over && isForItsSounds(child))) return child;
    const decided = latestPromotionDecisions(sessions).get(child.student_id);
    return compareTimes(decided?.decided_at, marked_at) < 0
      ? withWatchFlag(child, !is_over)
      : child;
  },
  /** Nobody is to call the family again, unless the child has come since and is away once more. */
  follow_up_contacted_on(child, { student_id, day }, sessions) {
    const hasCome = (from: string) =>
      sessions.some(held => held.session_date >= from && isPresent(student_id, held));
    const isOver = !hasStoppedComing(child) || (day !== undefined && hasCome(day));
    return isOver ? child : setFollowUpContacted(child, day);
  },
};

/** The children in whom a phone's results mark something that this device hasn't heard of. */
export function markedChildren(
  { students, class_sessions }: StateOfClub,
  marks: readonly ChildMark[] = [],
): Student[] {
  const marksOf = groupedBy(marks, ({ student_id }) => student_id);
  return students.flatMap(child => {
    const marked = (marksOf.get(child.student_id) ?? []).reduce(
      (known, mark) => withMark(known, mark, class_sessions),
      child,
    );
    return marked === child ? [] : [marked];
  });
}

function withMark(child: Student, mark: ChildMark, sessions: readonly ClassSession[]): Student {
  const { part, marked_at } = mark;
  // A newer version may know more marks.
  const isKnown = Object.keys(RULES).includes(part);
  if (!isKnown || compareTimes(editsOf(child)[part]?.updated_at, marked_at) >= 0) return child;
  const marked = RULES[part](child, mark, sessions);
  return isSamePart(child, marked, part) ? child : withDecision(child, marked, marked_at);
}
