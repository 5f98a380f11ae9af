import { localDateOf } from '../../../base/dates.ts';
import type { Student } from '../../model/student.ts';
import { lastAssessedOn } from '../placement/newest-result.ts';
import { wasSentUp } from '../queue/waits-for-approval.ts';

/** Who comes first in the queue of an ordinary session. */
export const QUEUE_TIERS = ['NEW', 'CATCH_UP', 'WATCH', 'DUE'] as const;
export type QueueTier = (typeof QUEUE_TIERS)[number];

export function tierOfChild(child: Student, wasAssessed: boolean): QueueTier {
  const { active_flags } = child;
  if (!wasAssessed) return 'NEW';
  if (active_flags.includes('FLAG_ABSENT_CATCHUP')) return 'CATCH_UP';
  const mayBeReady =
    active_flags.includes('FLAG_PROMOTION_WATCH') && !wasSentUp(child) && !isPlacedOnWatch(child);
  return mayBeReady ? 'WATCH' : 'DUE';
}

/** Since its sounds put it on the watch: the lead teacher decides next, and another placement says no more. */
function isPlacedOnWatch(child: Student): boolean {
  const watchedOn = child.mastery_watch && localDateOf(child.mastery_watch.set_at);
  return Boolean(watchedOn) && (lastAssessedOn(child) ?? '') >= watchedOn!;
}
