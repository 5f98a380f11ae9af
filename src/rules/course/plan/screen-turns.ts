import { isEveryClassSplit } from './block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from './block-types/block-types.ts';
import { type LessonPlan, leftGroupOf, type PlanBlock } from './lesson-plan.ts';

type Rounds = Pick<LessonPlan, 'blocks'>;

const isRound = ({ block_type }: PlanBlock) => block_type === 'station_split';

/**
 * Whether a class has no turn at the big screen because a group round is hidden. Only there are its new sounds taught.
 * A plan that never had a second round is how the club meets.
 */
export function isWithoutTurn(
  { blocks }: Rounds,
  { key, level }: { readonly key: string; readonly level: string },
  config?: TypesConfig,
): boolean {
  if (level !== 'B1' && level !== 'B2') return false;
  const rounds = blocks.filter(
    block => isRound(block) && (!block.only || block.only === key || block.only === level),
  );
  const held = rounds.filter(({ enabled }) => enabled);
  const hasTurn = (block: PlanBlock) =>
    leftGroupOf(block) === level || isEveryClassSplit(blockTypeOf(config, block), block);
  return held.length > 0 && held.length < rounds.length && !held.some(hasTurn);
}

/** Whether two versions of a plan bring the same groups to the big screen. */
export function haveSameTurns(a: Rounds, b: Rounds): boolean {
  const turnsOf = ({ blocks }: Rounds) =>
    blocks
      .filter(isRound)
      .map(block => `${block.instance_id} ${block.enabled} ${leftGroupOf(block)}`)
      .join();
  return turnsOf(a) === turnsOf(b);
}
