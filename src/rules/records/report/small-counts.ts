import { percentOf } from '../../../base/figure-text.ts';
import { sum } from '../../../base/sum.ts';

// The report goes to people outside the club. One or two children could be picked out by a count.

const TOO_FEW = '<3';
export const OR_MORE = '+';

const isTooFew = (count: number) => count === 1 || count === 2;

export function suppressCount(count: number): string {
  return isTooFew(count) ? TOO_FEW : String(count);
}

/**
 * The sum of counts that stand beside it. It would give the hidden ones away where there is just one, or all
 * are 1 or all 2. Then it says the least that it can be: "16+".
 */
export function suppressTotal(counts: readonly number[]): string {
  const total = sum(counts);
  const hidden = counts.filter(isTooFew);
  const isAlone = hidden.length === 1 && hidden[0] === total;
  if (isAlone || new Set(hidden).size !== 1) return suppressCount(total);
  return `${total - sum(hidden) + hidden.length}${OR_MORE}`;
}

/**
 * Counts whose sum stands beside them, and often elsewhere, too. Where it would give hidden ones away, the largest
 * count says only the least that it can be. In a small group that would tell as well: there the sum does.
 */
export function suppressParts(counts: readonly number[]): { total: string; parts: string[] } {
  const parts = counts.map(suppressCount);
  const hidden = counts.filter(isTooFew);
  const [one = 0] = hidden;
  const largest = Math.max(...counts);
  const tells = new Set(hidden).size === 1;
  // Of four children with one hidden, three are left, whatever else is said of them.
  if (!tells || largest + one < 5) return { total: suppressTotal(counts), parts };
  const least = Math.max(3, largest + sum(hidden) - 2 * hidden.length);
  parts[counts.indexOf(largest)] = `${least}${OR_MORE}`;
  return { total: suppressCount(sum(counts)), parts };
}

export function suppressShare(part: number, base: number): string {
  if (base === 0) return '—';
  return isTooFew(base) ? TOO_FEW : `${percentOf(part, base)}%`;
}

export function byKey<Key extends string>(
  keys: readonly Key[],
  texts: readonly string[],
): Record<Key, string> {
  return Object.fromEntries(keys.map((key, i) => [key, texts[i]])) as Record<Key, string>;
}
