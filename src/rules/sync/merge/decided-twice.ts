/*
 * Finds the plans on which a bundle overrules a decision made here, and puts all children
 * concerned into one notice. `local` has to be the state from before the merge: afterwards both
 * sides would hold the same decision, and nothing would be found.
 */
import { listText } from '../../../base/figure-text.ts';
import { isDecidedPlan, type NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import { namesById } from '../../model/child-names.ts';
import { isCanonicallyEqual } from './canonical-json.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';
import { mergePlan } from './record-rules.ts';

/**
 * Names the children whose plan an adult has decided on here, and another device's decision now replaces that:
 * neither adult had heard of the other's, and a decided plan asks nobody any more.
 */
export function decidedTwice({ local, bundle }: Pick<MergePreview, 'local' | 'bundle'>): string[] {
  const held = new Map(local.next_step_plans.map(plan => [plan.id, plan]));
  const names = namesById(local.students);
  // `mergePlan` is compared by identity, so the incoming plan counts as the winner only when that
  // very object comes back.
  const replaced = incomingLists(bundle).next_step_plans.filter(plan => {
    const here = held.get(plan.id);
    return (
      here &&
      isDecidedPlan(here) &&
      isDecidedPlan(plan) &&
      mergePlan(here, plan) === plan &&
      !isCanonicallyEqual(decidedIn(here), decidedIn(plan))
    );
  });
  // A child with two replaced plans is named once.
  const ids = new Set(replaced.map(({ student_id }) => student_id));
  // A child without a name in the local list drops out, and if no name is left there is no notice.
  const children = [...ids].flatMap(id => names.get(id) ?? []);
  return children.length > 0 ? [textOf(children)] : [];
}

/**
 * Leaves out the kind and time of the decision: two that come to the same next step, pack and note
 * do not differ.
 */
function decidedIn({ classroom_next_step, home_pack, override_note }: NextStepPlan) {
  return { classroom_next_step, home_pack, override_note };
}

function textOf(children: readonly string[]): string {
  return children.length === 1
    ? `${children[0]}’s plan was decided differently on two devices. The other device’s decision counts: read it in the child’s record.`
    : `The plans of ${listText(children)} were decided differently on two devices. The other device’s decisions count: read them in the children’s records.`;
}
