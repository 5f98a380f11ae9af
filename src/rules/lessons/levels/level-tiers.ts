/** The three columns of hands-on time: Fundamental, Intermediate, Advanced. */
export const LEVEL_TIERS = ['UGO', 'ODUM', 'ENYI'] as const;
export type LevelTier = (typeof LEVEL_TIERS)[number];

/** The key that makes a column big. */
export const TIER_KEYS: Readonly<Record<LevelTier, string>> = { UGO: 'Q', ODUM: 'W', ENYI: 'E' };

/** The kinds of words that the Advanced story can highlight. */
export const GRAMMAR_TAGS = ['NOUN', 'VERB'] as const;
export type GrammarTag = (typeof GRAMMAR_TAGS)[number];

/** The column that the read-along pointer is in: the big one, else the Advanced story. */
export function readingTier(focused: LevelTier | null): LevelTier {
  return focused ?? 'ENYI';
}
