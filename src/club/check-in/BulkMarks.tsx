import { useSignal } from '@preact/signals';
import { unmarkedActiveChildren } from '../../rules/club/sessions/attendance.ts';
import type { Student } from '../../rules/model/student.ts';
import { Button } from '../../ui/Button.tsx';
import { ChildName } from '../../ui/ChildName.tsx';
import { ConfirmDialog } from '../../ui/ConfirmDialog.tsx';
import styles from './CheckIn.module.css';
import type { CheckInMarks } from './check-in-marks.ts';

interface BulkMarksProps {
  marks: CheckInMarks;
  /** All active children, whatever the search shows. */
  students: readonly Student[];
}

const idsOf = (children: readonly Student[]) => children.map(child => child.student_id);

/** Marks all children at once who have no mark yet. */
export function BulkMarks({ marks, students }: BulkMarksProps) {
  const asked = useSignal<readonly Student[]>([]);
  const unmarked = marks.session ? unmarkedActiveChildren(marks.session, students) : [];
  const isFresh = unmarked.length === students.length;
  const ask = (absent: readonly Student[]) => {
    asked.value = absent;
  };
  return (
    <>
      {unmarked.length > 0 && (
        <Button variant="primary" onClick={() => marks.mark(idsOf(unmarked), 'P')}>
          {isFresh ? 'All present' : `Everyone else present (${unmarked.length})`}
        </Button>
      )}
      {unmarked.length > 0 && !isFresh && (
        <Button onClick={() => ask(unmarked)}>Everyone else absent ({unmarked.length})</Button>
      )}
      {asked.value.length > 0 && (
        <AbsentQuestion
          absent={asked.value}
          onClose={() => ask([])}
          onConfirm={() => {
            marks.mark(idsOf(asked.value), 'A');
            ask([]);
          }}
        />
      )}
    </>
  );
}

interface AbsentQuestionProps {
  absent: readonly Student[];
  onConfirm: () => void;
  onClose: () => void;
}

function AbsentQuestion({ absent, onConfirm, onClose }: AbsentQuestionProps) {
  const who = absent.length === 1 ? 'child' : 'children';
  return (
    <ConfirmDialog
      title={`Mark ${absent.length} ${who} absent?`}
      cancel="Go back"
      confirm="Mark absent"
      onConfirm={onConfirm}
      onClose={onClose}
    >
      <p>These children were not marked. They will be saved as absent:</p>
      <ul class={styles.absent}>
        {absent.map(child => (
          <li key={child.student_id}>
            <ChildName child={child} />
          </li>
        ))}
      </ul>
    </ConfirmDialog>
  );
}
