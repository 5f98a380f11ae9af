import { compareCodeUnits } from '../../base/compare.ts';
import type { ClassSession } from './class-session.ts';

type Dated = Pick<ClassSession, 'session_date' | 'class_session_id'>;

/** Oldest first; two of one day go by their ids, so that all devices agree. */
export function bySessionOrder(a: Dated, b: Dated): number {
  return (
    compareCodeUnits(a.session_date, b.session_date) ||
    compareCodeUnits(a.class_session_id, b.class_session_id)
  );
}

export function sessionsInOrder(sessions: readonly ClassSession[]): ClassSession[] {
  return [...sessions].sort(bySessionOrder);
}
