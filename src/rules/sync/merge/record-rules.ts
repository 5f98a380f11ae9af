import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import { isLiveTeam, type Team } from '../../model/team.ts';
import { stripMarks } from '../bundle/build-bundles.ts';
import { isCanonicallyEqual } from './canonical-json.ts';
import { pickNewer } from './pick-newer.ts';

/**
 * A summary copy never wipes the marks of the full record that it was made from, and a result that was another child's
 * never counts again, whoever has changed the record since.
 */
export function pickAssessment(local: Assessment, incoming: Assessment): Assessment {
  // Only ended runs travel, so the other copy was finished, and then turned out to be another child's.
  if (isLeft(local) !== isLeft(incoming)) return isLeft(local) ? local : incoming;
  const winner = pickNewer(local, incoming, (a, b) => Number(a.has_marks) - Number(b.has_marks));
  const other = winner === local ? incoming : local;
  const isSummaryOfOther =
    !winner.has_marks &&
    other.has_marks &&
    isCanonicallyEqual(winner.subtasks, stripMarks(other.subtasks));
  return isSummaryOfOther ? { ...winner, has_marks: true, subtasks: other.subtasks } : winner;
}

const isLeft = ({ status }: Assessment) => status === 'ABANDONED';

/**
 * What an adult decided on a plan holds, and a replaced plan stays replaced: a phone that never heard
 * of it may have replaced or remade the plan since.
 */
export function mergePlan(local: NextStepPlan, incoming: NextStepPlan): NextStepPlan {
  const order = planStep(incoming) - planStep(local);
  if (order === 0) return pickNewer(local, incoming);
  return order > 0 ? incoming : local;
}

function planStep({ decision }: NextStepPlan): number {
  if (decision === 'PENDING_REVIEW') return 0;
  return decision === 'SUPERSEDED' ? 1 : 2;
}

/** A class deleted on one device stays deleted, however old the deletion. */
export function mergeTeam(local: Team, incoming: Team): Team {
  if (isLiveTeam(local) === isLiveTeam(incoming)) return pickNewer(local, incoming);
  return isLiveTeam(local) ? incoming : local;
}
