import { listText } from '../../../base/figure-text.ts';
import { shortLevelName } from '../../model/levels.ts';
import type { Track } from '../../model/tracks.ts';

/** For a child who has no partner in its own class. */
export function joinsForPairs(who = 'this child'): string {
  return `For work in pairs, ${who} joins another class or an adult.`;
}

/** What the adults read about levels to which only one child comes. It names no child: the class may see it. */
export function onlyChildNote(levels: readonly Track[]): string {
  const names = listText(levels.map(shortLevelName));
  return levels.length === 1
    ? `${names}: only one child. ${joinsForPairs()}`
    : `${names}: only one child each. ${joinsForPairs('each child')}`;
}
