/*
 * Writes lesson codes and reads them back, with an optional level between pack and lesson. Writing
 * and reading use separate tables, which must agree with each other and with the parser's pattern:
 * a code added for writing alone would not be read back.
 */
import type { ThemePackId } from './club-constants.ts';
import type { LessonId } from './lesson-ids.ts';
import type { Band } from './levels.ts';
import type { ClubTier } from './tiers.ts';

export const PACK_CODES = {
  SEASON_A: 'SA',
  SEASON_B: 'SB',
  SEASON_C: 'SC',
} as const satisfies Record<ThemePackId, string>;

/**
 * ADV and MENTOR share a code, so reading one back can't tell which of the two it was written for.
 */
const TIER_CODES: Readonly<Record<ClubTier, string>> = {
  B1: 'F1',
  B2: 'F2',
  INT: 'INT',
  ADV: 'ADV',
  MENTOR: 'ADV',
};

const PACK_OF_CODE = new Map<string | undefined, ThemePackId>([
  ['SA', 'SEASON_A'],
  ['SB', 'SEASON_B'],
  ['SC', 'SEASON_C'],
]);
const BAND_OF_CODE = new Map<string | undefined, Band>([
  ['F1', 'B1'],
  ['F2', 'B2'],
  ['INT', 'INT'],
  ['ADV', 'ADV'],
]);

export interface ParsedLessonCode {
  readonly pack: ThemePackId;
  /** Null for a whole-class lesson. */
  readonly level: Band | null;
  readonly lesson: LessonId;
}

/** `A` for Season A. */
export function packLetter(pack: ThemePackId): string {
  return PACK_CODES[pack].slice(1);
}

/** A class's lesson: `SA-F1-L03`. */
export function lessonCode(pack: ThemePackId, tier: ClubTier, lesson: LessonId): string {
  return `${PACK_CODES[pack]}-${TIER_CODES[tier]}-${lesson}`;
}

/** A lesson that the whole class takes: `SA-L01`. */
export function packLessonCode(pack: ThemePackId, lesson: LessonId): string {
  return `${PACK_CODES[pack]}-${lesson}`;
}

/** The lesson that a story belongs to, written like a whole-class lesson. */
export const storyLessonCode = packLessonCode;

/**
 * Outer spaces and small letters are accepted; anything else that strays from the pattern gives
 * null.
 */
export function parseLessonCode(text: string): ParsedLessonCode | null {
  const match = /^(S[ABC])-(?:(F1|F2|INT|ADV)-)?(L(?:0[1-9]|1[0-2]))$/.exec(
    text.trim().toUpperCase(),
  );
  const pack = PACK_OF_CODE.get(match?.[1]);
  if (!match || !pack) return null;
  // The pattern admits just L01 to L12, which is why the cast to LessonId holds.
  return { pack, level: BAND_OF_CODE.get(match[2]) ?? null, lesson: match[3] as LessonId };
}
