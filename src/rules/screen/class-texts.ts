import { unsafeCardWords } from '../course/plan/block-types/custom-cards.ts';
import { childNameFinder } from '../model/named-children.ts';

/**
 * Tells whether a class may read what an adult has typed: no level, no score, and none of the club's
 * children, present or not.
 */
export function classReader(childNames: readonly string[]): (text: string) => boolean {
  const namesIn = childNameFinder(childNames);
  return text => unsafeCardWords(text).length === 0 && namesIn(text).length === 0;
}
