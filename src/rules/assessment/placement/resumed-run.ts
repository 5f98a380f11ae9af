import type { Cohort } from '../../model/club-config.ts';
import type { Seat } from '../../model/club-constants.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import { isWaveRead } from '../big/open-wave-run.ts';
import type { Assessment } from './assessment-record.ts';

/**
 * Whether the child was assessed after it had begun an open run, such as on paper once the power was gone. A big
 * assessment that was read to its end is a result all the same.
 */
export function isOvertaken(
  open: Assessment,
  { last_assessed_at }: Pick<Student, 'last_assessed_at'>,
): boolean {
  return !isWaveRead(open) && open.started_at < (last_assessed_at ?? '');
}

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

/** A result names the adult who gave it, also where another one had begun and the laptop has changed hands. */
export function takenOverBy(
  record: Assessment,
  { teacher_id, seat }: { teacher_id: string; seat: Seat | null },
): Assessment {
  const isRead = record.status !== 'IN_PROGRESS' || isWaveRead(record);
  if (isRead || record.assessor_teacher_id === teacher_id) return record;
  return { ...record, assessor_teacher_id: teacher_id, assessor_seat: seat };
}
