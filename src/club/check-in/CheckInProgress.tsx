/*
 * Shows how many children are present, absent and not yet marked, with the state of saving beside
 * it, in a status region that screen readers announce when it changes.
 */
import { attendanceCounts } from '../../rules/club/sessions/attendance.ts';
import type { Student } from '../../rules/model/student.ts';
import { SavePill } from '../../ui/status/SaveState.tsx';
import styles from './CheckIn.module.css';
import type { CheckInMarks } from './check-in-marks.ts';

interface CheckInProgressProps {
  marks: CheckInMarks;
  students: readonly Student[];
}

/** How far the check-in is, and whether it is safe. */
export function CheckInProgress({ marks, students }: CheckInProgressProps) {
  const { session, unsaved } = marks;
  // Without a session there is nothing to count, so the line is left out.
  if (!session) return null;
  const { present, absent, unmarked } = attendanceCounts(session, students);
  // Saving comes before failure in the pill, so a new try shows as saving while the old error is
  // still held.
  return (
    <div role="status" aria-label="Check-in progress" class={styles.progress}>
      <span>
        <b>{present}</b> present
      </span>
      <span>
        <b>{absent}</b> absent
      </span>
      <span>
        <b>{unmarked}</b> not marked
      </span>
      <SavePill state={unsaved.isSaving ? 'saving' : unsaved.failure ? 'failed' : 'saved'} />
    </div>
  );
}
