import { searchKey } from '../../base/search-key.ts';
import { normalizeName } from './club-config.ts';

/** Equal for one adult on several devices, which each have a profile of their own: “Ngọzi” on one, “Ngozi” on another. */
export function adultNameKey(name: string): string {
  return searchKey(normalizeName(name));
}

/** The key in a session whose seats have these names: “Chidi” and “Chịdị” in two of them are two people. */
export function nameKeyAmong(seated: readonly string[]): (name: string) => string {
  const asSpelled = (name: string) => normalizeName(name).toLowerCase();
  const areTold = new Set(seated.map(adultNameKey)).size < new Set(seated.map(asSpelled)).size;
  return areTold ? asSpelled : adultNameKey;
}
