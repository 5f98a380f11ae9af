import { isOffScreenTask } from '../../club/classes/empty-classes.ts';
import { levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import { taskSeats } from '../../club/run/day-adults.ts';
import { taskInPart } from '../../club/run/part-tasks.ts';
import type { LeftGroup } from '../../course/plan/block-types/block-catalogue.ts';
import type { Seat } from '../../model/club-constants.ts';
import { shortLevelName } from '../../model/levels.ts';
import { otherFundamental } from '../../model/tracks.ts';
import { type ClubDay, partsOfClubDay } from './club-day.ts';

/* In the first lesson the two Fundamental classes take turns at the big screen. One of them waits. */

/** Who has the class that waits; nobody while the other adults have the older classes. */
export function offScreenSeat(day: ClubDay, part: number | null): Seat | undefined {
  const segment = day.run.pacing.segments[part ?? -1];
  const parts = partsOfClubDay(day);
  return (
    segment && taskSeats(parts).find(seat => isOffScreenTask(taskInPart(parts, segment, seat)))
  );
}

/** Goes before the lesson at the screen when nobody has the class that waits. */
export function startOffScreen(day: ClubDay, part: number | null, atScreen: LeftGroup): string {
  const waiting = otherFundamental(atScreen);
  const isEmpty = levelsWithoutChildren(day.records).includes(waiting);
  // The lesson of one adult alone begins with all the others.
  if (isEmpty || day.isAlone || offScreenSeat(day, part)) return '';
  return `Start ${shortLevelName(waiting)} first: in pairs they build words with bottle caps. Then: `;
}
