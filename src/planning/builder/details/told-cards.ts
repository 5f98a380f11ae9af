import { taskSeats } from '../../../rules/club/run/day-adults.ts';
import { taskInPart } from '../../../rules/club/run/part-tasks.ts';
import type { PlanBlock } from '../../../rules/course/plan/lesson-plan.ts';
import type { AdultCueCard } from '../../../rules/course/run/adult-cue-cards.ts';
import type { ViewStop } from '../../../rules/course/run/stop-navigation.ts';
import { seatLabel } from '../../../rules/model/seats.ts';
import type { BookLookup } from '../../../rules/planning/builder/class-row.ts';
import { wantedStoryId } from '../../../rules/screen/club/club-books.ts';
import {
  blockOfStop,
  type ClubDay,
  clubViewOf,
  partsOfClubDay,
} from '../../../rules/screen/club/club-day.ts';
import { adultCardsOf } from '../../../rules/screen/club/club-notes.ts';

/**
 * What the adults' phones will say in a block of the session, for the seat that has the task. Null for a hidden one;
 * nothing while its library book is being read. Where the books can't be read, what holds for any book.
 */
export function toldCards(
  day: ClubDay,
  { instance_id }: PlanBlock,
  packOf: BookLookup,
  areBooksUnread = false,
): readonly AdultCueCard[] | null {
  const stop = day.run.stops.find(each => blockOfStop(day.run, each)?.instance_id === instance_id);
  if (!stop) return null;
  const shown = clubViewOf(day, stop);
  const storyId = wantedStoryId(day, shown);
  const pack = storyId && packOf(storyId);
  if (pack === undefined && !areBooksUnread) return [];
  const opened = pack ? { pack, origin: 'IMPORTED' as const, images: {} } : null;
  const cards = pack === undefined ? tasksAt(day, stop) : adultCardsOf(day, shown, opened).cards;
  const [first] = cards;
  if (!day.isAlone || !first) return cards;
  // Already all that one adult has to do.
  return [{ ...first, source: 'CUE', text: cards.map(({ text }) => text).join(' ') }];
}

/** As the page for running the session heads the part. */
function tasksAt(day: ClubDay, { segment }: ViewStop): AdultCueCard[] {
  const part = day.run.pacing.segments[segment ?? -1];
  const parts = partsOfClubDay(day);
  if (!part) return [];
  return taskSeats(parts).map(seat => ({
    adult: seatLabel(seat),
    seat,
    text: taskInPart(parts, part, seat),
    source: 'LABEL',
    also: null,
  }));
}
