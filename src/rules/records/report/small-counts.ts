import { percentOf } from '../../../base/figure-text.ts';

// The report goes to people outside the club. One or two children could be picked out by a count.

const TOO_FEW = '<3';

const isTooFew = (count: number) => count === 1 || count === 2;

export function suppressCount(count: number): string {
  return isTooFew(count) ? TOO_FEW : String(count);
}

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
