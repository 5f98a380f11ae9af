import type { PlanBlock } from '../../../rules/course/plan/lesson-plan.ts';
import type { AdultCueCard } from '../../../rules/course/run/adult-cue-cards.ts';
import type { BookLookup } from '../../../rules/planning/builder/class-row.ts';
import { wantedStoryId } from '../../../rules/screen/club/club-books.ts';
import { blockOfStop, type ClubDay, clubViewOf } from '../../../rules/screen/club/club-day.ts';
import { adultCardsOf } from '../../../rules/screen/club/club-notes.ts';

/**
 * What the adults' phones will say in a block of the session, for the seat that has the task. Null for a hidden one;
 * nothing while its library book is being read.
 */
export function toldCards(
  day: ClubDay,
  { instance_id }: PlanBlock,
  packOf: BookLookup,
): readonly AdultCueCard[] | null {
  const stop = day.run.stops.find(each => blockOfStop(day.run, each)?.instance_id === instance_id);
  if (!stop) return null;
  const shown = clubViewOf(day, stop);
  const storyId = wantedStoryId(day, shown);
  const pack = storyId && packOf(storyId);
  if (pack === undefined) return [];
  const opened = pack ? { pack, origin: 'IMPORTED' as const, images: {} } : null;
  const { cards } = adultCardsOf(day, shown, opened);
  const [first] = cards;
  if (!day.isAlone || !first) return cards;
  // Already all that one adult has to do.
  return [{ ...first, source: 'CUE', text: cards.map(({ text }) => text).join(' ') }];
}
