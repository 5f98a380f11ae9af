import { searchKey } from '../../base/search-key.ts';
import { normalizeName } from './club-config.ts';

/** Equal for one adult on several devices, which each have a profile of their own: “Ngọzi” on one, “Ngozi” on another. */
export function adultNameKey(name: string): string {
  return searchKey(normalizeName(name));
}
