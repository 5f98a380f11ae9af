import type { ScriptAdult } from '../../course/lesson/lesson-script.ts';
import { seatLabel } from '../../model/seats.ts';
import { type AdultsDay, takerOf } from '../run/day-adults.ts';

/**
 * With whom the children stay who are too young for a buddy or have none: A3, or on a day for two whoever has those
 * tasks.
 */
export function adultOfLittleOnes(day: AdultsDay): ScriptAdult {
  return seatLabel(day.timeline.staff_mode === '2_ADULTS' ? takerOf(day, 'T2') : 'T3');
}
