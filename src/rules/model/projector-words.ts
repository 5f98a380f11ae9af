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

/** The words that must not be projected, at most one of each kind; none when the text is safe. */
export function findProjectorUnsafeWords(text: string): string[] {
  return UNSAFE_PATTERNS.flatMap(pattern => pattern.exec(text)?.[0] ?? []);
}
