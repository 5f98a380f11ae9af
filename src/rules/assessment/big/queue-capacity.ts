/*
 * Divides the session's queue time by the minutes per child.
 */
import type { ClubConfig } from '../../model/club-config.ts';

/** How many children one session has time for. */
export function queueCapacity({
  queue_window_min,
  min_per_student,
}: Pick<ClubConfig, 'queue_window_min' | 'min_per_student'>): number {
  // Negated as a whole, so a NaN setting throws too.
  if (!(queue_window_min >= 0 && min_per_student > 0)) {
    throw new RangeError('queue_window_min must be >= 0 and min_per_student > 0');
  }
  return Math.floor(queue_window_min / min_per_student);
}
