/*
 * Offers buttons that mark every child without a mark in one go. Present is saved at once, while
 * absent first opens a question that names the children. Both use the same `unmarked` list, worked
 * out again on each render from the session and the active children, so marks made one by one
 * shrink it and the buttons vanish when it is empty.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect } from 'preact/hooks';
import { childrenText } from '../../base/figure-text.ts';
import { unmarkedActiveChildren } from '../../rules/club/sessions/attendance.ts';
import type { AttendanceStatus } from '../../rules/model/attendance-weeks.ts';
import type { Student } from '../../rules/model/student.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { ChildName } from '../../ui/ChildName.tsx';
import { ConfirmDialog } from '../../ui/dialogs/ConfirmDialog.tsx';
import styles from './CheckIn.module.css';
import type { CheckInMarks } from './check-in-marks.ts';

interface BulkMarksProps {
  marks: CheckInMarks;
  /** All active children, whatever the search shows. */
  students: readonly Student[];
}

/** Marks all children at once who have no mark yet. */
export function BulkMarks({ marks, students }: BulkMarksProps) {
  const isAsking = useSignal(false);
  const { session } = marks;
  // Without a session the list is empty, which counts as done, so nothing is drawn.
  const unmarked = session ? unmarkedActiveChildren(session, students) : [];
  const count = unmarked.length;
  const isDone = count === 0;
  // Nobody is marked yet. With 12 children and no marks the one button reads "All present"; after
  // 3 marks the buttons count 9, and only then can the rest be marked absent.
  const isFresh = count === students.length;
  const ask = (isOpen: boolean) => {
    isAsking.value = isOpen;
  };
  // Passes on the ids from this render, so the children named in the question are the ones that
  // get marked.
  const markRest = (status: AttendanceStatus) =>
    marks.markUnmarked(
      unmarked.map(child => child.student_id),
      status,
    );
  // Another window may mark the last child while the question is open.
  useLayoutEffect(() => ask(false), [isDone]);
  // Must stay below the effect: a hook may not be skipped on some renders.
  if (isDone) return null;
  return (
    <>
      <Button variant="primary" onClick={() => markRest('P')}>
        {isFresh ? 'All present' : `Everyone else present (${count})`}
      </Button>
      {!isFresh && <Button onClick={() => ask(true)}>Everyone else absent ({count})</Button>}
      {isAsking.value && (
        <AbsentQuestion
          absent={unmarked}
          among={students}
          onClose={() => ask(false)}
          onConfirm={() => {
            markRest('A');
            // Closes the question right away, without waiting for the marks to be saved.
            ask(false);
          }}
        />
      )}
    </>
  );
}

interface AbsentQuestionProps {
  absent: readonly Student[];
  among: readonly Student[];
  onConfirm: () => void;
  onClose: () => void;
}

/**
 * Decides nothing itself: it shows the names and reports the answer, and the parent marks the
 * children and closes it.
 */
function AbsentQuestion({ absent, among, onConfirm, onClose }: AbsentQuestionProps) {
  return (
    <ConfirmDialog
      title={`Mark ${childrenText(absent.length)} absent?`}
      cancel="Go back"
      confirm="Mark absent"
      onConfirm={onConfirm}
      onClose={onClose}
    >
      <p>These children were not marked. They will be saved as absent:</p>
      <ul class={styles.absent}>
        {absent.map(child => (
          <li key={child.student_id}>
            <b>
              <ChildName child={child} among={among} withCode />
            </b>
          </li>
        ))}
      </ul>
    </ConfirmDialog>
  );
}
