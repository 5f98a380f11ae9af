/*
 * Lists the teachers with their seats and roles, and reports which button was pressed. It opens
 * and changes nothing itself: the parent picks the step and gives it `RowTaskProps`, whose `onEnd`
 * leads back to this list.
 */
import { seatLabelOrNull } from '../../rules/model/seats.ts';
import { ROLE_LABELS } from '../../shell/session/roles.ts';
import type { Teacher } from '../../store/profiles.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Step } from '../Step.tsx';
import { isOwn } from './profile-changes.ts';
import styles from './teachers.module.css';

/**
 * Each name is also a key of `ROW_TASKS` in `TeacherProfiles`, which maps it to its step; a new
 * one needs an entry there.
 */
export type RowTask = 'edit' | 'pin' | 'delete';

/** What the step behind a row's button is given. */
export interface RowTaskProps {
  teacher: Teacher;
  /**
   * The whole list, this teacher included, because the rules on seats and admins compare one
   * profile with the others.
   */
  teachers: readonly Teacher[];
  /** With the line that says what was done; without one it was cancelled. */
  onEnd: (done?: string) => Promise<void>;
}

interface Props {
  teachers: readonly Teacher[];
  onAdd: () => void;
  /**
   * A press is only a request: the parent may refuse a deletion and leave the list open.
   */
  onTask: (task: RowTask, teacher: Teacher) => void;
}

export function TeacherList({ teachers, onAdd, onTask }: Props) {
  return (
    <Step>
      <ul class={styles.list}>
        {teachers.map(teacher => {
          // The name goes into the label of each button, as otherwise a screen reader would read
          // the same three labels in every row. A seat without a label reads "No seat".
          const { display_name: name, seat, roles } = teacher;
          return (
            <li key={teacher.teacher_id}>
              <p>
                <strong>{name}</strong>
                {isOwn(teacher) && ' (you)'}
                <span class="muted">
                  {` · ${seatLabelOrNull(seat) ?? 'No seat'} · `}
                  {roles.map(role => ROLE_LABELS[role]).join(', ')}
                </span>
              </p>
              <div class={styles.buttons}>
                <Button
                  size="small"
                  aria-label={`Edit ${name}`}
                  onClick={() => onTask('edit', teacher)}
                >
                  Edit
                </Button>
                <Button
                  size="small"
                  aria-label={`New PIN for ${name}`}
                  onClick={() => onTask('pin', teacher)}
                >
                  New PIN
                </Button>
                <Button
                  size="small"
                  icon="delete"
                  aria-label={`Delete ${name}`}
                  onClick={() => onTask('delete', teacher)}
                >
                  Delete
                </Button>
              </div>
            </li>
          );
        })}
      </ul>
      <div>
        <Button variant="primary" icon="plus" onClick={onAdd}>
          Add a teacher
        </Button>
      </div>
    </Step>
  );
}
