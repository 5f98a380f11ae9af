import { countText } from '../../../base/figure-text.ts';
import { blockTypeName, type TypesConfig } from '../../course/plan/block-types/block-types.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { addBlock, setBlockMinutes } from '../../course/plan/plan-edits.ts';
import { planTiming } from '../../course/plan/plan-timing.ts';

export interface PlanWithTests {
  readonly plan: LessonPlan;
  /** What the tests do to the session's time; empty where there is room for them. */
  readonly note: string;
}

/**
 * Puts one-to-one tests at the end. Before the session has begun, the picture book gives its time for them if it
 * stays long enough; else the session ends later.
 */
export function addTests(
  plan: LessonPlan,
  minutes: number,
  config: TypesConfig,
  hasBegun: boolean,
): PlanWithTests {
  const added = addBlock(plan, 'one_to_one_tests', plan.blocks.length, undefined, minutes);
  const { over_min, end_clock } = planTiming(added);
  if (over_min <= 0) return { plan: added, note: '' };

  const taken = Math.min(minutes, over_min);
  const index = plan.blocks.findIndex(
    ({ enabled, block_type }) => enabled && block_type === 'storytelling',
  );
  const book = plan.blocks[index];
  if (book && !hasBegun) {
    const left = book.duration_min - taken;
    const changed = setBlockMinutes(added, index, left, config);
    if (changed.blocks[index]!.duration_min === left) {
      const name = blockTypeName(config, book);
      return {
        plan: changed,
        note: `The tests take ${countText(taken, 'minute')} from “${name}”.`,
      };
    }
  }
  return {
    plan: added,
    note: `The session then ends at ${end_clock}, unless you make other parts shorter.`,
  };
}
