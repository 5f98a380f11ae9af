import { localDateOf } from '../../../base/dates.ts';
import type { Cohort } from '../../model/club-config.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { isWaveRead } from '../big/open-wave-run.ts';
import type { Assessment } from './assessment-record.ts';
import { isRealAssessment } from './latest-results.ts';

/** Where an open assessment goes on. */
export interface ResumedAt {
  cohort: Pick<Cohort, 'start_date'>;
  class_session_id: string | null;
  today: string;
  now: string;
}

/**
 * A result counts for the day on which it was read. Under the day on which the run was left open, a
 * sheet typed in meanwhile would outweigh it, and a big assessment would count for a round that is over.
 */
export function resumeOnDay(record: Assessment, at: ResumedAt): Assessment {
  const { cohort, class_session_id, today, now } = at;
  const isRead = record.status !== 'IN_PROGRESS' || isWaveRead(record);
  if (isRead || record.assessed_on === today) return record;
  return {
    ...record,
    class_session_id,
    assessed_on: today,
    week_number: weekNumberOf(today, cohort.start_date),
    entered_at: now,
    started_at: now,
  };
}

/** The earlier day since which an assessment has been open; null for one of today. */
export function openSince(record: Assessment, today: string): string | null {
  const run = record.machine_state ?? record.wave_machine_state?.gate;
  if (!run) return null;
  const begun = localDateOf(run.section_timestamps.S0?.start ?? run.state_started_at);
  return begun === today ? null : begun;
}

/**
 * Whether the child was assessed in another way after the run was left open, such as on paper once the power
 * was gone. A placement says nothing of what a big assessment still has to ask.
 */
export function isOvertaken(open: Assessment, own: readonly Assessment[]): boolean {
  if (isWaveRead(open)) return false;
  const isBig = ({ wave, wave_machine_state }: Assessment) => Boolean(wave ?? wave_machine_state);
  return own.some(
    result =>
      isRealAssessment(result) &&
      result.assessed_on >= open.assessed_on &&
      result.started_at > open.started_at &&
      (isBig(result) || !isBig(open)),
  );
}
