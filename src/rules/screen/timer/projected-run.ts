import { withField } from '../../../base/fields.ts';
import { unsafeCardWords } from '../../course/plan/block-types/custom-cards.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { TimelineRun } from '../../course/run/session-clock.ts';

/**
 * The run as the timer shows it, never to be stored. The adults' notes quote the titles of cards, and
 * a title that is kept off its card must not reach the class by that way.
 */
export function projectedRun(run: TimelineRun): TimelineRun {
  const { pacing } = run;
  return pacing ? { ...run, pacing: { ...pacing, blocks: pacing.blocks.map(safeBlock) } } : run;
}

function safeBlock(block: PlanBlock): PlanBlock {
  const { content, type_name } = block;
  return {
    ...withField(block, 'type_name', ifSafe(type_name)),
    ...(content && { content: withField(content, 'card_title', ifSafe(content.card_title)) }),
  };
}

function ifSafe(text: string | undefined): string | undefined {
  return text && unsafeCardWords(text).length === 0 ? text : undefined;
}
