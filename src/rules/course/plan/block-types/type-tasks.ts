import type { WhoLeads } from '../classes/plan-classes.ts';
import type { PlanBlock } from '../lesson-plan.ts';
import { awayFromScreen, TOGETHER_NOTES } from '../staff-note-texts.ts';
import { TYPED_BLOCK } from './block-catalogue.ts';
import { applyBlockTypes, changedPlace, isEveryClassSplit } from './block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from './block-types.ts';

/*
 * What the club's block types say to the adults: who leads a block, whether the groups stay together, and whether
 * there is a big screen. Only for showing: a plan is stored without it.
 */

const AWAY_GAME_NOTES = {
  T1: 'Away from the screen: whole-class game',
  T2: 'Help children take turns',
  T3: 'Keep turns fair',
} as const;

/** The blocks under the club's types, as the adults are told of them. */
export function blocksForAdults(
  config: TypesConfig,
  blocks: readonly PlanBlock[],
): readonly PlanBlock[] {
  return applyBlockTypes(config, blocks).map(block => withTypeTasks(config, block));
}

export function withTypeTasks(config: TypesConfig, block: PlanBlock): PlanBlock {
  const type = blockTypeOf(config, block);
  if (block.block_type === TYPED_BLOCK) return ledBy(type.who, block);
  if (block.type_id) return block;
  const isAway = changedPlace(type) === 'AWAY';
  if (isEveryClassSplit(type, block)) {
    const { T1, T2, T3 } = TOGETHER_NOTES;
    const chime = { ...block.chime, midpoint: false };
    return { ...withNotes(block, { T1: isAway ? awayFromScreen(T1) : T1, T2, T3 }), chime };
  }
  // Elsewhere the lesson's words for the adults hold anywhere; in a game they are about the board.
  return isAway && block.block_type === 'learning_game' ? withNotes(block, AWAY_GAME_NOTES) : block;
}

/** A seat that leads a block of the club's own type is kept where a card keeps its own. */
function ledBy(who: WhoLeads | null, block: PlanBlock): PlanBlock {
  const name = block.type_name?.trim();
  switch (who) {
    case 'T2':
    case 'T3':
      return { ...block, content: { ...block.content, card_lead: who } };
    case 'MENTOR':
      return withNotes(block, { T1: name ? `“${name}”: a mentor leads` : 'A mentor leads' });
    case 'SELF':
      return withNotes(block, {
        T1: name ? `“${name}”: the children work on their own` : 'The children work on their own',
      });
    default:
      return block;
  }
}

function withNotes(block: PlanBlock, notes: PlanBlock['staff_notes']): PlanBlock {
  return { ...block, staff_notes: { ...notes, ...block.staff_notes } };
}
