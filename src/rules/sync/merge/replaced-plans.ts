import type { SyncBundle } from '../bundle/sync-bundle.ts';
import type { RecordLists } from '../cohort-state.ts';

/** The incoming lists with the plans of this device that were replaced on the one that sends its children's list. */
export function withReplacedPlans(
  incoming: RecordLists,
  { replaced_plans = [] }: Pick<SyncBundle, 'replaced_plans'>,
  local: Pick<RecordLists, 'next_step_plans'>,
): RecordLists {
  const ids = new Set(replaced_plans);
  const replaced = local.next_step_plans
    .filter(({ id, decision }) => decision === 'PENDING_REVIEW' && ids.has(id))
    .map(plan => ({ ...plan, decision: 'SUPERSEDED' as const }));
  if (replaced.length === 0) return incoming;
  return { ...incoming, next_step_plans: [...incoming.next_step_plans, ...replaced] };
}
