import { BAND_SHAPES, isBand } from '../../rules/model/levels.ts';
import type { Track } from '../../rules/model/tracks.ts';

/** A group of reading buddies: the children of a track, or the Book Circle of the mentors. */
export type BuddyTeam = Track | 'CIRCLE';

/** What children see in place of a level: the shape's name, or the book of the Book Circle. */
export function bandShapeName(team: BuddyTeam): string {
  return team === 'CIRCLE' ? 'book' : BAND_SHAPES[team].toLowerCase();
}

/** Keeps levels out of the big screen's markup: `B1-2` becomes `circle-2`. */
export function bandKeyName(key: string): string {
  const [first = '', ...rest] = key.split('-');
  return [isBand(first) ? bandShapeName(first) : first, ...rest].join('-');
}
