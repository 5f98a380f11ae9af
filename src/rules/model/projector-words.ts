import { groupNameOf, levelNameOf } from './levels.ts';

/** Words that betray a score, a level or a ranking; children read the projector too. */
const UNSAFE_PATTERNS: readonly RegExp[] = [
  /\bL[0-4]\b/i,
  /level/i,
  /\bP[0-5]\b/i,
  /score|\b(?:cpm|wcpm|cwpm)\b|accuracy|\d\s*%|\b\d+\s*\/\s*\d+\b/i,
  /promot/i,
  /\brote\b/i,
  /mentor|ambassador|\bADV\b/i,
];

const FUNDAMENTAL = [
  ...[levelNameOf('B1'), levelNameOf('B2')].flatMap(({ full, short }) => [full, short]),
  groupNameOf('UGO_A').full,
];

/** What the records and the adults' screens call the levels that children are taught in. */
export const LEVEL_NAME_PATTERNS: readonly RegExp[] = [
  new RegExp(`\\b(?:B[12]|${FUNDAMENTAL.join('|')})[a-z]?\\b`, 'i'),
  /\b(?:intermediates?|advanced|beginners?)\b/i,
  /\b(?:INT|ADV)s?\b/,
];

/** Short or misspelt, as in "F-1", "Lvl 2" and "Fundermental". Only in a class's name: a card may say "in advance". */
const CLASS_LEVEL_PATTERNS: readonly RegExp[] = [
  /\b(?:f|fund\w*)[\s._(–-]*[12][a-z]?\b/i,
  /\bl(?:vl|ev)?[\s._(–-]*[0-4]\b/i,
  /\b(?:fund\w*ment\w*|interm\w*|inter|int|advance|begg?inn?ers?)\b/i,
];

/** The words that must not be projected, at most one of each kind; none when the text is safe. */
export function findProjectorUnsafeWords(text: string): string[] {
  return UNSAFE_PATTERNS.flatMap(pattern => pattern.exec(text)?.[0] ?? []);
}

/** For the name of a class, which may well be "Champions". */
export function tellsLevelOrScore(name: string): boolean {
  return (
    findProjectorUnsafeWords(name).length > 0 ||
    [...LEVEL_NAME_PATTERNS, ...CLASS_LEVEL_PATTERNS].some(pattern => pattern.test(name))
  );
}
