/*
 * Draws one child with the buttons P, A and Home. A tap goes to the shared `CheckInMarks`, and the
 * row reads the result back from there; it holds no state of its own, so a mark from elsewhere
 * shows the same way.
 */
import { useComputed } from '@preact/signals';
import { isHomePractised } from '../../rules/club/sessions/home-ticks.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import type { Student } from '../../rules/model/student.ts';
import { ChildName } from '../../ui/ChildName.tsx';
import styles from './ChildRow.module.css';
import type { CheckInMarks } from './check-in-marks.ts';

interface ChildRowProps {
  child: Student;
  /**
   * The children to tell this one apart from: when two share a name, the code is shown too.
   */
  among: readonly Student[];
  marks: CheckInMarks;
}

/** One child's marks. It is drawn again only when its own marks change: a tap has one frame. */
export function ChildRow({ child, among, marks }: ChildRowProps) {
  const { student_id: id, display_name: name, learner_code } = child;
  // Another child's tap may make this run again, but “P” stays “P”, and an unchanged value does
  // not redraw the row.
  const status = useComputed(() => marks.markOf(id)?.status).value;
  const isHome = useComputed(() => isHomePractised(marks.markOf(id))).value;
  // Home can be ticked only for a child who is here; without a mark neither P nor A is pressed.
  const isHere = status === 'P';
  return (
    <li class={styles.row}>
      <span class={styles.name} title={`${name} · ${learner_code}`}>
        <ChildName child={child} among={among} />
      </span>
      <div role="group" aria-label={namesAmong(among)(child)} class={styles.marks}>
        <button
          type="button"
          class={styles.present}
          aria-label="Present"
          aria-pressed={isHere}
          onClick={() => marks.mark(id, 'P')}
        >
          P
        </button>
        <button
          type="button"
          class={styles.absent}
          aria-label="Absent"
          aria-pressed={status === 'A'}
          onClick={() => marks.mark(id, 'A')}
        >
          A
        </button>
        <button
          type="button"
          class={styles.home}
          aria-label="Practised at home"
          aria-pressed={isHome}
          title={isHere ? 'Practised at home since the last session' : 'Mark P first'}
          disabled={!isHere}
          onClick={() => marks.toggleHome(id)}
        >
          <span aria-hidden="true">⌂</span> Home
        </button>
      </div>
    </li>
  );
}
