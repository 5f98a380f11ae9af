import { PHASE_INFO, PHASES, type Phase } from '../../../model/club-constants.ts';
import type { Pacing } from '../../run/pacing.ts';
import { BLOCK_NAMES, type PlanBlock } from '../lesson-plan.ts';
import { type BuiltinBlockType, type PlanBlockType, TYPED_BLOCK } from './block-catalogue.ts';
import { type BlockType, CUSTOM_TYPE_PREFIX } from './block-type-record.ts';
import {
  asBlock,
  blockLimitsFor,
  blockTypeName,
  blockTypePhase,
  isRemovedBuiltin,
  type TypeOfBlock,
  type TypesConfig,
  usableBlockTypes,
} from './block-types.ts';

/* What the planner, the class timeline and the big screen call the parts of a session. */

export const BLOCK_TYPE_NAMES = BLOCK_NAMES;

/** What a block works with. */
export const BLOCK_MATERIAL_LABELS: Readonly<Record<PlanBlockType, string>> = {
  silent_signal: 'Cards',
  station_split: 'Lesson',
  break: 'Screen',
  storytelling: 'Book',
  buddy_reading: 'Little book',
  tiered_qa: 'Questions',
  learning_game: 'Game',
  fold_and_bookbank: 'Little book',
  custom_card: 'Card',
  one_to_one_tests: 'Tests',
  typed: 'Screen',
};

/** The groups of the planner's block picker. Reading buddies are part of the picture book now. */
export const BLOCK_PICKER_GROUPS: readonly {
  readonly phase: Phase | null;
  readonly label: string;
  readonly types: readonly BuiltinBlockType[];
}[] = [
  pickerGroup('PHASE_1_PHONICS', ['silent_signal', 'station_split']),
  pickerGroup('PHASE_2_STORY', ['storytelling']),
  pickerGroup('PHASE_3_QA_GAMES', ['tiered_qa', 'learning_game', 'fold_and_bookbank']),
  {
    phase: null,
    label: 'Break, custom & tests',
    types: ['break', 'custom_card', 'one_to_one_tests'],
  },
];

export interface BlockTypeGroup {
  readonly phase: Phase | null;
  readonly label: string;
  readonly types: readonly BuiltinBlockType[];
  /** The types that the club made. */
  readonly yours: readonly BlockType[];
}

export type PhaseKind = 'phonics' | 'story' | 'qa' | 'grey';

const PHASE_KINDS: ReadonlyMap<unknown, PhaseKind> = new Map<Phase, PhaseKind>([
  ['PHASE_1_PHONICS', 'phonics'],
  ['PHASE_2_STORY', 'story'],
  ['PHASE_3_QA_GAMES', 'qa'],
]);

export function blockName(block: TypeOfBlock | PlanBlockType, config?: TypesConfig): string {
  return blockTypeName(config, asBlock(block));
}

export function phaseOf(type: PlanBlockType, config?: TypesConfig): Phase | null {
  return blockTypePhase(config, asBlock(type));
}

export function durationRange(
  block: TypeOfBlock | PlanBlockType,
  config?: TypesConfig,
): { min: number; max: number } {
  const { block_type, type_id } = asBlock(block);
  return { ...blockLimitsFor(config)(block_type, type_id) };
}

export function durationText(block: TypeOfBlock | PlanBlockType, config?: TypesConfig): string {
  const { min, max } = durationRange(block, config);
  return `${min}–${max} min`;
}

/** The name of a part of the session; a part without a block has only its number. */
export function segmentName(
  pacing: Pick<Pacing, 'segments'> | null | undefined,
  index: number,
  config?: TypesConfig,
  blocks: readonly PlanBlock[] = [],
): string {
  const { club_block, club_instance } = pacing?.segments[index] ?? {};
  if (!club_block) return `Part ${index + 1}`;
  const own =
    club_block === TYPED_BLOCK && blocks.find(({ instance_id }) => instance_id === club_instance);
  return blockName(own || club_block, config);
}

export function phaseName(phase: string | null | undefined): string {
  const known = PHASES.find(id => id === phase);
  return known ? PHASE_INFO[known].name : 'Other';
}

/** The key of the phase's colour. */
export function phaseKind(phase: unknown): PhaseKind {
  return PHASE_KINDS.get(phase) ?? 'grey';
}

/** The block types that a plan can get, under the phases that the club gave them. */
export function blockTypeGroups(config?: TypesConfig): BlockTypeGroup[] {
  const builtin = BLOCK_PICKER_GROUPS.flatMap(({ types }) => types).filter(
    type => !isRemovedBuiltin(config, type),
  );
  const own = usableBlockTypes(config).filter(({ id }) => id.startsWith(CUSTOM_TYPE_PREFIX));
  return BLOCK_PICKER_GROUPS.map(({ phase, label }) => ({
    phase,
    label,
    types: builtin.filter(type => phaseOf(type, config) === phase),
    yours: own.filter(type => type.phase === phase),
  })).filter(({ types, yours }) => types.length + yours.length > 0);
}

function pickerGroup(phase: Phase, types: readonly BuiltinBlockType[]) {
  return { phase, label: PHASE_INFO[phase].name, types };
}
