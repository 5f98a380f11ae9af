import { isOneOf } from '../../../../base/fields.ts';
import type { Phase } from '../../../model/club-constants.ts';
import { SCREEN_IDS, type ScreenId } from '../../lesson/lesson-script.ts';

/** The built-in block types of a session plan, in their usual order. */
export const BLOCK_TYPES = [
  'silent_signal',
  'station_split',
  'break',
  'storytelling',
  'buddy_reading',
  'tiered_qa',
  'learning_game',
  'fold_and_bookbank',
  'custom_card',
  'one_to_one_tests',
] as const;
export type BuiltinBlockType = (typeof BLOCK_TYPES)[number];

/** A block of a type that the club made itself; its `type_id` says which. */
export const TYPED_BLOCK = 'typed';
export type PlanBlockType = BuiltinBlockType | typeof TYPED_BLOCK;

/** What the big screen shows during a block: a lesson screen, or a view of its own. */
export type BlockView = ScreenId | 'BREAK' | 'QA' | 'CUSTOM' | 'QUIET';

export interface MinuteLimits {
  readonly min: number;
  readonly max: number;
}

/** The allowed minutes of a block type; a teacher-made one is known by its id. */
export type BlockLimits = (type: PlanBlockType, typeId?: string) => MinuteLimits;

export interface BlockSpec extends MinuteLimits {
  readonly phase: Phase | null;
  readonly screen: ScreenId | null;
  readonly view: BlockView;
  readonly required: boolean;
  readonly half_bell: boolean;
}

export const BLOCK_CATALOGUE: Readonly<Record<PlanBlockType, BlockSpec>> = {
  silent_signal: spec('PHASE_1_PHONICS', 'P1', 'P1', 4, 8, { required: true }),
  station_split: spec('PHASE_1_PHONICS', null, 'P3', 18, 40, { required: true, half_bell: true }),
  break: spec(null, null, 'BREAK', 8, 15),
  storytelling: spec('PHASE_2_STORY', 'P2', 'P2', 10, 50, { required: true }),
  buddy_reading: spec('PHASE_2_STORY', 'P5', 'P5', 8, 25, { half_bell: true }),
  tiered_qa: spec('PHASE_3_QA_GAMES', null, 'QA', 6, 15, { required: true }),
  learning_game: spec('PHASE_3_QA_GAMES', 'P6', 'P6', 8, 18, { required: true }),
  fold_and_bookbank: spec('PHASE_3_QA_GAMES', 'P7', 'P7', 7, 20),
  custom_card: spec(null, null, 'CUSTOM', 1, 60),
  one_to_one_tests: spec(null, null, 'QUIET', 10, 60),
  typed: spec(null, null, 'CUSTOM', 1, 90),
};

/** The blocks that an adult may switch on or off while a session runs. */
export const OPTIONAL_BLOCK_TYPES = [
  'break',
  'buddy_reading',
  'fold_and_bookbank',
  'custom_card',
  'one_to_one_tests',
] as const satisfies readonly BuiltinBlockType[];

/** A group split shows the lesson screen of the group that sits at the big screen. */
export const LEFT_GROUP_SCREENS = { B1: 'P3', B2: 'P4' } as const satisfies Record<
  string,
  ScreenId
>;
export type LeftGroup = keyof typeof LEFT_GROUP_SCREENS;

/** The card that children see during one-to-one tests when nobody wrote another one. */
export const QUIET_CARD_TITLE = 'Quiet drawing or bingo';

export const catalogueLimits: BlockLimits = type => BLOCK_CATALOGUE[type];

export function isBuiltinType(value: unknown): value is BuiltinBlockType {
  return isOneOf(BLOCK_TYPES, value);
}

export function isScreenId(value: unknown): value is ScreenId {
  return isOneOf(SCREEN_IDS, value);
}

export function viewsOfBlockType(type: PlanBlockType): readonly BlockView[] {
  return type === 'station_split' ? ['P3', 'P4'] : [BLOCK_CATALOGUE[type].view];
}

/** The first built-in type that can show the view. */
export function blockTypeForView(view: unknown): BuiltinBlockType | null {
  const shows = (type: BuiltinBlockType) => isOneOf(viewsOfBlockType(type), view);
  return BLOCK_TYPES.find(shows) ?? null;
}

function spec(
  phase: Phase | null,
  screen: ScreenId | null,
  view: BlockView,
  min: number,
  max: number,
  { required = false, half_bell = false } = {},
): BlockSpec {
  return { phase, screen, view, min, max, required, half_bell };
}
