import { searchKey } from '../../base/search-key.ts';
import { namePartsOf } from './child-names.ts';
import { normalizeName } from './club-config.ts';

const TITLE =
  /^(?:mrs?|ms|miss|dr|sir|ma|madam|aunt(?:y|ie)?|uncle|teacher|coach|sister|brother|pastor|alhaj[ia]|hajiy?a|mall?am)$/;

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

/** “Chidi”, “Mrs Okeke” and “Okeke C.” may each be Chidi Okeke; Chidi Eze is somebody else, whatever their titles. */
export function mayBeOneAdult(a: string, b: string): boolean {
  const partsOf = (name: string) => namePartsOf(name).filter(part => !TITLE.test(part));
  const [short, long] = [partsOf(a), partsOf(b)].sort((x, y) => x.length - y.length);
  const isIn = (part: string) =>
    long!.some(other => other.startsWith(part) || part.startsWith(other));
  return short!.length > 0 && short!.every(isIn);
}
