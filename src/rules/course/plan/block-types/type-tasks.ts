import type { WhoLeads } from '../classes/plan-classes.ts';
import type { PlanBlock } from '../lesson-plan.ts';
import { awayFromScreen, STAFF_NOTES_OF_THREE, TOGETHER_NOTES } from '../staff-note-texts.ts';
import { type PlanBlockType, TYPED_BLOCK } from './block-catalogue.ts';
import { applyBlockTypes, changedPlace, isEveryClassSplit } from './block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from './block-types.ts';

/*
 * What the club's block types say to the adults: who leads a block, whether the groups stay together, and whether
 * there is a big screen. Only for showing: a plan is stored without it.
 */

/** Where the lesson's own words for the adults are about the big screen. Stories and cards need none. */
const AWAY_NOTES: Readonly<Partial<Record<PlanBlockType, PlanBlock['staff_notes']>>> = {
  learning_game: {
    T1: awayFromScreen(STAFF_NOTES_OF_THREE.learning_game.T1),
    T2: 'Help children take turns',
    T3: 'Keep turns fair',
  },
  fold_and_bookbank: { T1: awayFromScreen(STAFF_NOTES_OF_THREE.fold_and_bookbank.T1) },
};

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
    const notes = { T1: isAway ? awayFromScreen(T1) : T1, T2, T3 };
    return { ...withNotes(block, notes), chime, together: true };
  }
  const notes = isAway && AWAY_NOTES[block.block_type];
  return notes ? withNotes(block, notes) : block;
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
