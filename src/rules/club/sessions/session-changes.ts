import { nextStamp } from '../../../base/stamps.ts';
import type { ClassSession } from '../../model/class-session.ts';

/** What devices merge entry by entry, and the stamps themselves. */
const NOT_DETAILS: ReadonlySet<string> = new Set<keyof ClassSession>([
  'attendance_records',
  'blocks_done',
  'details_at',
  'updated_at',
  'updated_by_device',
]);

/**
 * Moves `details_at` when a change touched more than attendance and finished blocks. Every save
 * of a session that doesn't go through `updateSession` has to pass its record through this.
 */
export function stampDetails(before: ClassSession, after: ClassSession, now: string): ClassSession {
  const fields = new Set([...Object.keys(before), ...Object.keys(after)]) as Set<
    keyof ClassSession
  >;
  const touched = [...fields].some(
    field => !NOT_DETAILS.has(field) && before[field] !== after[field],
  );
  return touched ? { ...after, details_at: nextStamp(now, before.details_at) } : after;
}

export function endSession(session: ClassSession, time: string, teacherId: string): ClassSession {
  return { ...session, ended_at: time, ended_by: teacherId };
}
