import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { localDate, localDateOf } from '../../base/dates.ts';
import { childrenText } from '../../base/figure-text.ts';
import { lastAssessedOn } from '../../rules/assessment/placement/newest-result.ts';
import {
  awayOf,
  childrenToCheckIn,
  unmarkedActiveChildren,
} from '../../rules/club/sessions/attendance.ts';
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

/** Whether the child was read to on a day, in an assessment or a skill check. */
function wasCheckedOn(child: Student, day: string | undefined): boolean {
  const days = [lastAssessedOn(child), localDateOf(child.skill_checked_at ?? '')];
  return day !== undefined && days.includes(day);
}

const idsOf = (children: readonly Student[]) => children.map(child => child.student_id);

/** Marks all children at once who have no mark yet. */
export function BulkMarks({ marks, students }: BulkMarksProps) {
  const isAsking = useSignal(false);
  const { session } = marks;
  const unmarked = session
    ? unmarkedActiveChildren(session, childrenToCheckIn(session, students))
    : [];
  // Whoever was assessed before the check-in has come, as whoever is assessed after it has.
  const assessed = unmarked.filter(child => wasCheckedOn(child, session?.session_date));
  const rest = unmarked.filter(child => !assessed.includes(child));
  const away = session ? awayOf(session, rest, localDate()) : [];
  const isDone = unmarked.length === 0;
  const isAhead = session !== null && session.session_date > localDate();
  // When the last mark is made the buttons leave an empty place: a second press must not meet "+ New child".
  const lastShown = useRef({ count: 0, awayCount: 0 });
  if (!isDone) lastShown.current = { count: unmarked.length, awayCount: away.length };
  const { count, awayCount } = lastShown.current;
  const isFresh = count === students.length;
  const isNobodyAway = away.length === 0;
  const ask = (isOpen: boolean) => {
    isAsking.value = isOpen;
  };
  // Another window may mark the last child while the question is open.
  useLayoutEffect(() => ask(false), [isNobodyAway]);
  if (count === 0) return null;
  return (
    <>
      <Button
        variant={isAhead ? 'plain' : 'primary'}
        class={isDone ? styles.gone : undefined}
        onClick={() => marks.markUnmarked(idsOf(unmarked), 'P')}
      >
        {isFresh ? 'All present' : `Everyone else present (${count})`}
      </Button>
      {!isFresh && (
        <Button class={isNobodyAway ? styles.gone : undefined} onClick={() => ask(true)}>
          Everyone else absent ({awayCount})
        </Button>
      )}
      {isAsking.value && (
        <AbsentQuestion
          absent={away}
          among={students}
          onClose={() => ask(false)}
          onConfirm={() => {
            marks.markUnmarked(idsOf(away), 'A');
            if (assessed.length > 0) marks.markUnmarked(idsOf(assessed), 'P');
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
