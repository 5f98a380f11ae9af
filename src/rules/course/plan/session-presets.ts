/*
 * Holds the ready-made session outlines and turns them into the blocks of a plan. An outline gives
 * only types, minutes and optional texts; presetBlocks adds the instance ids and the group at the
 * big screen, counting repeated types from 1. The snapshot and the id of the first-lesson card are
 * both taken from presetBlocks, so they follow changes to the outlines. The outlines also supply
 * the usual minutes of a new block and the lengths among which the nearest preset is sought.
 */
import type { Seat } from '../../model/club-constants.ts';
import type { PacingSnapshot } from '../run/pacing.ts';
import type { BuiltinBlockType, PlanBlockType } from './block-types/block-catalogue.ts';
import type { PlanBlock } from './lesson-plan.ts';
import { TESTS_IN_TURN } from './staff-note-texts.ts';

/** The ready-made sessions; the first four are the timed ones. */
export const PRESET_IDS = [
  'compact_90',
  'club_standard_120',
  'extended_150',
  'camp_180',
  'week1_baseline',
] as const;
export type PresetId = (typeof PRESET_IDS)[number];

/**
 * Ordered from the shortest to the longest, which nearestPreset needs to settle ties. The week 1
 * session is left out, so a length in minutes never selects it.
 */
export const STANDARD_PRESET_IDS = [
  'compact_90',
  'club_standard_120',
  'extended_150',
  'camp_180',
] as const satisfies readonly PresetId[];
export type StandardPresetId = (typeof STANDARD_PRESET_IDS)[number];

export interface SessionPreset {
  /**
   * Written by hand beside the blocks and equal to the sum of their minutes, for example 5 + 20 +
   * 20 + 20 + 8 + 17 = 90. Nothing here computes it, so change both together.
   */
  readonly total_min: number;
  readonly label: string;
  readonly blocks: readonly PresetBlock[];
}

export interface PresetBlock {
  readonly type: BuiltinBlockType;
  readonly minutes: number;
  /**
   * Merged over the group that presetBlocks works out, so a `left_group` given here would win.
   */
  readonly content?: PlanBlock['content'];
  readonly staff_notes?: Readonly<Record<Seat, string>>;
}

/**
 * The order of the blocks matters twice over: it is the running order, and the numbers in the
 * instance ids come from it.
 */
export const SESSION_PRESETS: Readonly<Record<PresetId, SessionPreset>> = {
  compact_90: {
    total_min: 90,
    label: 'Short (90 minutes)',
    blocks: [
      { type: 'silent_signal', minutes: 5 },
      { type: 'station_split', minutes: 20 },
      { type: 'station_split', minutes: 20 },
      { type: 'storytelling', minutes: 20 },
      { type: 'tiered_qa', minutes: 8 },
      { type: 'learning_game', minutes: 17 },
    ],
  },
  club_standard_120: {
    total_min: 120,
    label: 'Standard (120 minutes)',
    blocks: [
      { type: 'silent_signal', minutes: 5 },
      { type: 'station_split', minutes: 28 },
      { type: 'station_split', minutes: 27 },
      { type: 'storytelling', minutes: 30 },
      { type: 'tiered_qa', minutes: 12 },
      { type: 'learning_game', minutes: 18 },
    ],
  },
  extended_150: {
    total_min: 150,
    label: 'Long (150 minutes, with a break)',
    blocks: [
      { type: 'silent_signal', minutes: 5 },
      { type: 'station_split', minutes: 33 },
      { type: 'station_split', minutes: 32 },
      { type: 'break', minutes: 10 },
      { type: 'storytelling', minutes: 37 },
      { type: 'tiered_qa', minutes: 15 },
      { type: 'learning_game', minutes: 18 },
    ],
  },
  camp_180: {
    total_min: 180,
    label: 'Camp (180 minutes, with a break)',
    blocks: [
      { type: 'silent_signal', minutes: 6 },
      { type: 'station_split', minutes: 40 },
      { type: 'station_split', minutes: 40 },
      { type: 'break', minutes: 13 },
      { type: 'storytelling', minutes: 48 },
      { type: 'tiered_qa', minutes: 15 },
      { type: 'learning_game', minutes: 18 },
    ],
  },
  // Two adults test while the third keeps the class; after the break they change over.
  week1_baseline: {
    total_min: 120,
    label: 'Week 1: first assessments',
    blocks: [
      {
        type: 'custom_card',
        minutes: 15,
        content: { card_title: 'Welcome to the Lumbrel' },
        staff_notes: {
          T1: 'Icebreaker and name tags',
          T2: 'Practise the quiet and whisper signals',
          T3: 'Bilingual story to start the day',
        },
      },
      { type: 'one_to_one_tests', minutes: 35 },
      {
        type: 'break',
        minutes: 10,
        staff_notes: {
          T1: 'Drink water, look far away and stretch, then take the class',
          T2: 'Short break; tidy your records',
          T3: 'Get ready to run baseline tests',
        },
      },
      {
        type: 'one_to_one_tests',
        minutes: 35,
        staff_notes: {
          T1: 'Rest of the class: quiet drawing or bingo',
          T2: TESTS_IN_TURN,
          T3: TESTS_IN_TURN,
        },
      },
      {
        type: 'custom_card',
        minutes: 25,
        content: { card_title: 'Our first lesson' },
        staff_notes: {
          T1: '5 min: merge results and put children in classes, then 15 min: first F1 and F2 lesson',
          T2: '5 min: merge results and put children in classes, then 15 min: first INT lesson',
          T3: '5 min: rhythm game, then 15 min: first ADV lesson, then 5 min: close',
        },
      },
    ],
  },
};

/** The preset as blocks of a plan. */
export function presetBlocks(preset: PresetId): PlanBlock[] {
  // Counts per type within one call, so each call numbers its blocks from 1 and gives the same
  // preset the same ids.
  const count = new Map<BuiltinBlockType, number>();
  return SESSION_PRESETS[preset].blocks.map(({ type, minutes, content, staff_notes }) => {
    // The two splits of a preset become `station_split-1` and `station_split-2`, and the break
    // between them and the story is `break-1`, whatever its position.
    const n = (count.get(type) ?? 0) + 1;
    count.set(type, n);
    // The first split puts B1 at the screen and a later one B2. For other types this is `false`,
    // which adds nothing when spread below, so a block with neither group nor content gets no
    // `content` key.
    const leftGroup = type === 'station_split' && ({ left_group: n === 1 ? 'B1' : 'B2' } as const);
    return {
      instance_id: `${type}-${n}`,
      block_type: type,
      enabled: true,
      duration_min: minutes,
      locked: false,
      ...((leftGroup || content) && { content: { ...leftGroup, ...content } }),
      ...(staff_notes && { staff_notes: { ...staff_notes } }),
    };
  });
}

/**
 * The blocks are built anew on each call, so two snapshots share no block objects. The mode is
 * fixed at three adults.
 */
export function presetSnapshot(preset: PresetId): PacingSnapshot {
  return { preset_id: preset, staff_mode: '3_ADULTS', blocks: presetBlocks(preset) };
}

/** The usual minutes of a new block. */
export function defaultBlockMinutes(type: PlanBlockType): number {
  // The first block of the type decides, so a new `station_split` gets 28 minutes and not the 27
  // of the second round.
  const standard = SESSION_PRESETS.club_standard_120.blocks.find(block => block.type === type);
  if (standard) return standard.minutes;
  // Reached only by types that the standard session lacks. It has no break, for instance, so a new
  // break gets 10 minutes here rather than the 13 of the camp preset.
  switch (type) {
    case 'one_to_one_tests':
      return 35;
    case 'buddy_reading':
      return 15;
    case 'break':
    case 'fold_and_bookbank':
      return 10;
    default:
      return 5;
  }
}

/** The timed preset of about this length; the shorter one of two equally near. */
export function nearestPreset(minutes: number): StandardPresetId {
  const distance = (id: PresetId) => Math.abs(SESSION_PRESETS[id].total_min - minutes);
  // Without a start value the search begins at the first id, and the strict `<` lets a later
  // preset win only when it is truly nearer. For 135 minutes, 120 and 150 are both 15 away, so
  // `club_standard_120` stays.
  return STANDARD_PRESET_IDS.reduce((best, id) => (distance(id) < distance(best) ? id : best));
}

export function isBaselinePlan(plan: { readonly preset_id: string | null }): boolean {
  return plan.preset_id === 'week1_baseline';
}

/**
 * Worked out once while the module loads, so it must stand below SESSION_PRESETS. The week 1
 * outline ends with its second custom card, which makes this `custom_card-2`; a preset with a card
 * added before it would shift the number.
 */
const FIRST_LESSON_ID = presetBlocks('week1_baseline').at(-1)!.instance_id;

/**
 * The card after the last tests of the first day: each class's first lesson, which no plan names. A club's own cards
 * beside it ("Snack") teach nothing.
 */
export function isFirstLessonBlock(
  plan: { readonly preset_id: string | null; readonly blocks: readonly PlanBlock[] },
  block: PlanBlock,
): boolean {
  if (!isBaselinePlan(plan)) return false;
  // Hidden test blocks count too. If the plan has no tests left, the index is -1 and the slice
  // below starts at 0, so every custom card of the plan is considered.
  const lastTests = plan.blocks.findLastIndex(other => other.block_type === 'one_to_one_tests');
  const cards = plan.blocks
    .slice(lastTests + 1)
    .flatMap(other => (other.block_type === 'custom_card' ? other.instance_id : []));
  // While the preset's own card still stands after the tests, it alone counts. Once it is deleted,
  // or moved ahead of them, each custom card after the last tests counts instead.
  return cards.includes(FIRST_LESSON_ID)
    ? block.instance_id === FIRST_LESSON_ID
    : cards.includes(block.instance_id);
}
