import type { CardTrack } from '../course/cards/mission-cards.ts';
import type { Student } from '../model/student.ts';
import { lessonTrackOf } from '../model/tiers.ts';

/** How many children of each level work with a mission card. */
export function missionCardCounts(children: readonly Student[]): Record<CardTrack, number> {
  const tracks = children.filter(child => child.active).map(lessonTrackOf);
  const countOf = (track: CardTrack) => tracks.filter(each => each === track).length;
  return { INT: countOf('INT'), ADV: countOf('ADV') };
}

/** Fundamental lessons have a little book where the others have a card. */
export function hasLittleBook(child: Student): boolean {
  const track = lessonTrackOf(child);
  return child.active && (track === 'B1' || track === 'B2');
}
