import { compareCodeUnits } from '../../base/compare.ts';
import type { ClassSession } from '../model/class-session.ts';

/** Oldest first; two of one day in the order in which they were made. */
export function sessionsInOrder(sessions: readonly ClassSession[]): ClassSession[] {
  return [...sessions].sort(
    (a, b) =>
      compareCodeUnits(a.session_date, b.session_date) ||
      compareCodeUnits(a.class_session_id, b.class_session_id),
  );
}
