import type { ClubConfig } from '../../model/club-config.ts';
import { queueCapacity } from '../big/queue-capacity.ts';
import { BIG_MINUTES } from './how-to-texts.ts';

/** For how many children the time is enough. Those due for a big assessment come first, and it takes longer. */
export function childrenInTime(
  minutes: number,
  dueForBig: number | 'all',
  { min_per_student }: Pick<ClubConfig, 'min_per_student'>,
): number {
  const most = queueCapacity({ queue_window_min: minutes, min_per_student: BIG_MINUTES });
  if (dueForBig === 'all' || most < dueForBig) return most;
  const queue_window_min = minutes - dueForBig * BIG_MINUTES;
  return dueForBig + queueCapacity({ queue_window_min, min_per_student });
}
