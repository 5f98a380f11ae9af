import type { SkillCheckPart, Subtest } from './skill-enums.ts';

/** From worst to best. */
export const PART_STATUSES = ['GAP', 'DEVELOPING', 'MASTERED'] as const;
export type PartStatus = (typeof PART_STATUSES)[number];

/** One finished part of a skill check. */
export interface SkillCheckPartResult {
  /** Right, wrong or not marked, one for each item of the part. */
  responses: (boolean | null)[];
  elapsed_sec: number;
  /** The adult stopped because the first items were all wrong. */
  early_stop: boolean;
  /** The figure that stands for the part: a rate a minute or a count. */
  score: number;
  /** Null when too few questions were asked to judge. */
  status: PartStatus | null;

  // Blend
  nonword_pct?: number;
  real_correct?: number;
  variant?: 'NONWORDS_30S';
  /**
   * The made-up words before a move-up that don't count, by their place in `responses`: the child's level
   * doesn't teach all their sounds, and the child read them wrong.
   */
  left_out?: number[];

  // 4B
  wcpm?: number;
  /** Of the words that the child reached. */
  accuracy_pct?: number;
  self_corrections?: number;

  // Understand
  literal_correct?: number;
  inferential_correct?: number;
  /** The child answered in Igbo, which counts. */
  used_igbo_bridge?: boolean;
  passage_read_to_child?: boolean;
}

/** The finished parts; a missing one isn't finished. */
export type SkillCheckSubtests = {
  [K in Exclude<Subtest, 'subtest4_read'>]?: SkillCheckPartResult;
} & { subtest4_read?: { '4A'?: SkillCheckPartResult; '4B'?: SkillCheckPartResult } };

export function partResult(
  subtests: SkillCheckSubtests,
  part: SkillCheckPart,
): SkillCheckPartResult | null {
  const result = part === '4A' || part === '4B' ? subtests.subtest4_read?.[part] : subtests[part];
  return result ?? null;
}

export function withPartResult(
  subtests: SkillCheckSubtests,
  part: SkillCheckPart,
  result: SkillCheckPartResult,
): SkillCheckSubtests {
  return part === '4A' || part === '4B'
    ? { ...subtests, subtest4_read: { ...subtests.subtest4_read, [part]: result } }
    : { ...subtests, [part]: result };
}

/** Null when there is none. */
export function worstStatus(
  results: readonly ({ status: PartStatus | null } | null | undefined)[],
): PartStatus | null {
  return PART_STATUSES.find(status => results.some(result => result?.status === status)) ?? null;
}

/** Null for a subtest without a finished part. */
export function subtestStatus(subtests: SkillCheckSubtests, subtest: Subtest): PartStatus | null {
  return subtest === 'subtest4_read'
    ? worstStatus([partResult(subtests, '4A'), partResult(subtests, '4B')])
    : (partResult(subtests, subtest)?.status ?? null);
}

interface MarkedItems {
  responses: readonly (boolean | null)[];
  left_out?: readonly number[];
}

/** The answers that count. */
export function countedResponses(result: MarkedItems | null): (boolean | null)[] {
  const { responses = [], left_out = [] } = result ?? {};
  return responses.filter((_, index) => !left_out.includes(index));
}

/** The indexes of the items that count as wrong, in order. */
export function wrongIndexes(result: MarkedItems | null): number[] {
  const { responses = [], left_out = [] } = result ?? {};
  return responses.flatMap((response, index) =>
    response === false && !left_out.includes(index) ? [index] : [],
  );
}
