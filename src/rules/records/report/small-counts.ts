import { percentOf } from '../../../base/figure-text.ts';
import { sum } from '../../../base/sum.ts';

// The report goes to people outside the club. One or two children could be picked out by a count.

const TOO_FEW = '<3';
const OR_MORE = '+';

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
  if (isTooFew(total) || new Set(hidden).size !== 1) return suppressCount(total);
  return `${total - sum(hidden) + hidden.length}${OR_MORE}`;
}

export const isOpenTotal = (total: string): boolean => total.endsWith(OR_MORE);

export function suppressShare(part: number, base: number): string {
  if (base === 0) return '—';
  return isTooFew(base) ? TOO_FEW : `${percentOf(part, base)}%`;
}

export function suppressCounts<Key extends string>(
  keys: readonly Key[],
  countOf: (key: Key) => number,
): Record<Key, string> {
  const entries = keys.map(key => [key, suppressCount(countOf(key))]);
  return Object.fromEntries(entries) as Record<Key, string>;
}
