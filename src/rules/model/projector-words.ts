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
  /\b(?:intermediates?|advanced|beginners?)(?:\d+[a-z]?)?\b/i,
  /\b(?:INT|Int|ADV|Adv)(?:s|\d+[a-z]?)?\b/,
  /\b(?:fund\w*|lvl|lev)[\s._(–-]*(?:[0-4][a-z]?|one|two)\b/i,
  // "Sound f, 2 rounds" is none.
  /\bF[ -][12]\b/,
];

/**
 * Short, misspelt or in everyday words, as in "f1", "L-2", "INT1", "Fundermental" and "Slow readers". Only in the name of
 * a class or a child: a card may say "in advance" and "read slowly, slow, slower".
 */
const NAME_LEVEL_PATTERNS: readonly RegExp[] = [
  /\bf[\s._(–-]*[12][a-z]?\b/i,
  /\bl(?:evel)?[\s._(–-]*[0-4][a-z]?\b/i,
  /\b(?:(?:weak|slow|poor)(?:er|est)?|remedial|struggling|non[\s-]?readers?)(?:\s+(?:(?:reader|learner)s?|(?:in|at|with)\s.*))?\b/i,
  /\b(?:fund\w*ment\w*|interm\w*|(?:inter|int|adv|advance|begg?inn?ers?)(?:\d+[a-z]?)?)\b/i,
];

/** The words that must not be projected, at most one of each kind; none when the text is safe. */
export function findProjectorUnsafeWords(text: string): string[] {
  return UNSAFE_PATTERNS.flatMap(pattern => pattern.exec(text)?.[0] ?? []);
}

/** For the name of a class, which may well be "Champions". */
export function tellsLevelOrScore(name: string): boolean {
  return (
    findProjectorUnsafeWords(name).length > 0 ||
    [...LEVEL_NAME_PATTERNS, ...NAME_LEVEL_PATTERNS].some(pattern => pattern.test(name))
  );
}

const LEVELS_IN_NAME = [...LEVEL_NAME_PATTERNS, ...NAME_LEVEL_PATTERNS].map(
  ({ source, flags }) => new RegExp(source, `${flags}g`),
);

/** A name without the levels that stand beside it. */
export function withoutLevels(name: string): string {
  return LEVELS_IN_NAME.reduce((rest, pattern) => rest.replace(pattern, ''), name);
}
