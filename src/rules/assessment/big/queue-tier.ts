import type { Student } from '../../model/student.ts';

/** Who comes first in the queue of an ordinary session. */
export const QUEUE_TIERS = ['NEW', 'CATCH_UP', 'WATCH', 'DUE'] as const;
export type QueueTier = (typeof QUEUE_TIERS)[number];

export function tierOfChild({ active_flags }: Student, wasAssessed: boolean): QueueTier {
  if (!wasAssessed) return 'NEW';
  if (active_flags.includes('FLAG_ABSENT_CATCHUP')) return 'CATCH_UP';
  return active_flags.includes('FLAG_PROMOTION_WATCH') ? 'WATCH' : 'DUE';
}
