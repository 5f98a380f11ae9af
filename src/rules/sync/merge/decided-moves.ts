import { compareCodeUnits } from '../../../base/compare.ts';
import { localDateOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { nextStamp } from '../../../base/stamps.ts';
import {
  inNewGroup,
  isYetToMove,
  latestPromotionDecisions,
  promotionDecisionsOf,
  takeBackMove,
  withWatchFlag,
} from '../../club/move-up/promotions.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import type { StateOfClub } from '../bundle/build-bundles.ts';
import { editOf, editsOf, noteEdits } from './child-edits.ts';
import { type MergeConflict, partsInConflict, type StudentConflict } from './conflicts.ts';
import { compareTimes } from './pick-newer.ts';

/**
 * A phone's results bring its session review, but not the children. So what was decided there on a move up
 * is done here, too: else the review would call a child approved who stays in the old group on every list.
 */
export function childrenDecidedOn(
  { cohort, students, class_sessions }: StateOfClub,
  before: readonly ClassSession[],
): Student[] {
  const known = latestPromotionDecisions(before);
  const news = class_sessions.flatMap(session =>
    promotionDecisionsOf(session)
      .filter(({ student_id, decided_at }) => {
        const latest = known.get(student_id);
        return !latest || decided_at > latest.decided_at;
      })
      .map(decision => ({ decision, week: session.week_number })),
  );
  // In turn: a phone may bring two weeks' moves at once.
  news.sort((a, b) => compareCodeUnits(a.decision.decided_at, b.decision.decided_at));
  const byChild = groupedBy(news, ({ decision }) => decision.student_id);
  return students.flatMap(child => {
    const decided = (byChild.get(child.student_id) ?? []).reduce((moved, { decision, week }) => {
      const day = localDateOf(decision.decided_at)!;
      const place = { week, clubStart: cohort.start_date, day };
      const former = known.get(child.student_id);
      return former && decision.decision !== 'APPROVED' && isYetToMove(moved, former, place)
        ? takeBackMove(moved, former, decision)
        : afterDecision(moved, decision, week, cohort.start_date);
    }, child);
    if (decided === child) return [];
    // Later than the copies that other phones have, earlier than that of the phone that decided.
    return [
      noteEdits(child, { ...decided, updated_at: nextStamp(child.updated_at, child.updated_at) }),
    ];
  });
}

/** The child itself where somebody has arranged something else since. */
function afterDecision(
  child: Student,
  { decision, decided_at, from_group, to_group }: PromotionDecision,
  week: number,
  clubStart: string,
): Student {
  if (decision === 'APPROVED') {
    const isStillThere =
      child.current_group === from_group && compareTimes(child.group_assigned_at, decided_at) <= 0;
    return isStillThere && to_group && to_group !== from_group
      ? inNewGroup(child, to_group, week, clubStart)
      : child;
  }
  const isSentSince = compareTimes(editOf(child, 'watch').updated_at, decided_at) > 0;
  const isWatched = child.active_flags.includes('FLAG_PROMOTION_WATCH');
  return decision === 'REJECTED' && isWatched && !isSentSince ? withWatchFlag(child, false) : child;
}

/**
 * The levels that are nobody's word: the copy that was changed last comes from an older version, which has one time for
 * the whole child, and it shows the child as it was before an approved move up.
 */
export function unheardMoves(
  conflicts: readonly MergeConflict[],
  sessions: readonly ClassSession[],
): StudentConflict[] {
  if (conflicts.length === 0) return [];
  const decisions = latestPromotionDecisions(sessions);
  return conflicts.filter((conflict): conflict is StudentConflict => {
    const decision = decisions.get(conflict.student_id);
    if (conflict.kind !== 'STUDENT_FIELDS' || decision?.decision !== 'APPROVED') return false;
    const { local, incoming, kept } = conflict;
    const [later, other] = kept === 'LOCAL' ? [local, incoming] : [incoming, local];
    return (
      partsInConflict(conflict).every(part => part === 'current_group') &&
      !editsOf(later).current_group &&
      later.current_group === decision.from_group &&
      (later.group_assigned_at ?? undefined) === decision.from_group_at &&
      (later.team_id ?? undefined) === decision.from_team_id &&
      other.current_group === decision.to_group
    );
  });
}
