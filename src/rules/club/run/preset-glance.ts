/*
 * Sums up a preset by phase: its blocks are picked out for each of `PHASES` by the phase of their
 * catalogue type, neighbours of one type are merged, and the minutes are added up. Blocks whose
 * catalogue phase is null count only towards `other`. `total_min` is copied from the preset and
 * not added up from the parts.
 */
import {
  BLOCK_CATALOGUE,
  type BuiltinBlockType,
} from '../../course/plan/block-types/block-catalogue.ts';
import { type PresetId, SESSION_PRESETS } from '../../course/plan/session-presets.ts';
import { PHASES, type Phase } from '../../model/club-constants.ts';

/** A ready-made session as the club's three-part routine. */
export interface PresetGlance {
  readonly preset: PresetId;
  readonly total_min: number;
  readonly parts: readonly GlancePart[];
  /** The minutes outside the three phases. */
  readonly other: number;
}

export interface GlancePart {
  readonly phase: Phase;
  readonly minutes: number;
  readonly entries: readonly GlanceEntry[];
}

/** Blocks of one type that follow each other within their phase. */
export interface GlanceEntry {
  readonly type: BuiltinBlockType;
  readonly minutes: number;
  readonly count: number;
}

export function presetGlance(preset: PresetId): PresetGlance {
  const { total_min, blocks } = SESSION_PRESETS[preset];
  const blocksOf = (phase: Phase | null) =>
    blocks.filter(({ type }) => BLOCK_CATALOGUE[type].phase === phase);
  const parts = PHASES.map(phase => {
    const entries: GlanceEntry[] = [];
    for (const { type, minutes } of blocksOf(phase)) {
      // The phase is filtered first, so blocks count as neighbours even if one of another phase
      // stood between them. Two of 10 and 5 minutes become one entry of 15 with count 2, but A, B,
      // A stays three entries.
      const same = entries.at(-1)?.type === type ? entries.pop() : undefined;
      entries.push({
        type,
        minutes: minutes + (same?.minutes ?? 0),
        count: 1 + (same?.count ?? 0),
      });
    }
    return { phase, minutes: minutesOf(entries), entries };
  });
  return { preset, total_min, parts, other: minutesOf(blocksOf(null)) };
}

function minutesOf(items: readonly { readonly minutes: number }[]): number {
  return items.reduce((sum, { minutes }) => sum + minutes, 0);
}
