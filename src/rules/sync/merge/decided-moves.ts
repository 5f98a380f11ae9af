import {
  inNewGroup,
  isStillThere,
  latestPromotionDecisions,
  promotionDecisionsOf,
  withWatchFlag,
} from '../../club/move-up/promotions.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import type { StateOfClub } from '../bundle/build-bundles.ts';
import { editOf } from './child-edits.ts';
import { compareTimes } from './pick-newer.ts';
import { watchedAt } from './pick-student.ts';

/**
 * The children as the latest decisions on their moves up want them: a phone's review comes without its children.
 * `versions` are the sessions as each of the two devices had them, as a refusal takes the place of the approval before it
 * in the same review.
 */
export function childrenDecidedOn(
  { cohort, students, class_sessions }: StateOfClub,
  versions: readonly ClassSession[],
): Student[] {
  const latest = latestPromotionDecisions(class_sessions);
  return students.flatMap(child => {
    const made = latest.get(child.student_id);
    if (!made) return [];
    const review = class_sessions.find(held => promotionDecisionsOf(held).includes(made))!;
    const replaced = versions
      .filter(({ class_session_id }) => class_session_id === review.class_session_id)
      .flatMap(promotionDecisionsOf)
      .find(held => held.student_id === child.student_id && held.decision === 'APPROVED');
    const isWatchNews = compareTimes(made.decided_at, watchedAt(child)) > 0;
    const watched = isWatchNews ? withWatchFlag(child, made.decision === 'REASSESS') : child;
    // Somebody may have changed the level since.
    const isLevelNews =
      compareTimes(made.decided_at, editOf(child, 'current_group').updated_at) > 0;
    return isLevelNews ? afterDecision(watched, made, replaced, review, cohort) : watched;
  });
}

function afterDecision(
  child: Student,
  made: PromotionDecision,
  replaced: PromotionDecision | undefined,
  { week_number }: ClassSession,
  { start_date }: Cohort,
): Student {
  const { decision, decided_at, from_group, to_group } = made;
  if (decision === 'APPROVED') {
    return to_group && to_group !== from_group && isStillThere(child, made)
      ? inNewGroup(child, to_group, decided_at, week_number, start_date)
      : child;
  }
  return replaced?.from_group && child.current_group === replaced.to_group
    ? { ...child, current_group: replaced.from_group, group_assigned_at: decided_at }
    : child;
}
