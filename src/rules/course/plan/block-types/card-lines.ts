/*
 * Cuts the lines of a card to size and tells whether a value already fits.
 */
import { isTextUpTo, trimmedTo } from '../../../../base/typed-text.ts';

export const CARD_TITLE_MAX = 40;
export const CARD_LINE_MAX = 60;
export const MAX_CARD_LINES = 3;

export function cleanCardLines(lines: readonly string[]): string[] {
  const cleaned = lines.slice(0, MAX_CARD_LINES).map(line => trimmedTo(line, CARD_LINE_MAX));
  // Only blank lines at the end go: 'a', '', 'b' keeps its gap. If all are blank, -1 + 1 leaves
  // none.
  return cleaned.slice(0, cleaned.findLastIndex(line => line !== '') + 1);
}

export function isCardLines(value: unknown): value is string[] {
  if (!Array.isArray(value) || value.length > MAX_CARD_LINES) return false;
  return value.every(line => isTextUpTo(line, CARD_LINE_MAX));
}
