/*
 * Lists the children of one to-do in one of two layouts, chosen by whether the to-do carries a
 * `contacted` record. Without it the names run on in one line; with it each child gets a row with
 * a button that marks or undoes the contact. Both layouts draw from the same shortened list of
 * ids, so folding works alike in each. Nothing is saved here: picks and marks go up through the
 * handlers, and the new state comes back in the props.
 */
import { useSignal } from '@preact/signals';
import { formatDate } from '../../../base/dates.ts';
import type { DashboardTodo } from '../../../rules/dashboard/todo.ts';
import { namesById } from '../../../rules/model/child-names.ts';
import type { Student } from '../../../rules/model/student.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Dotted } from '../../../ui/Dotted.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import styles from './TodoChildren.module.css';

/** A longer list is folded, or it would push a failed backup out of sight. */
const UNFOLDED_MAX = 10;
/**
 * Smaller than `UNFOLDED_MAX`, so that folding always hides several names: 10 children are all
 * shown, while 11 show 5 and a button "Show all 11".
 */
const FOLDED_COUNT = 5;

export interface ChildHandlers {
  /**
   * The element is the pressed name button itself, so the receiver knows where the pick came from.
   */
  onpick: (studentId: string, element: HTMLElement) => void;
  /** False takes the mark back. */
  oncontact: (studentId: string, contacted: boolean) => void;
  /**
   * One message for the whole list, not one for each child. It is shown only in the layout with
   * contact rows.
   */
  contactError: string | null;
}

interface TodoChildrenProps extends ChildHandlers {
  todo: DashboardTodo;
  students: readonly Student[];
}

/** The children that a to-do names: one line of them, or a row for each family to contact. */
export function TodoChildren(props: TodoChildrenProps) {
  const { todo, students, onpick, oncontact, contactError } = props;
  // Only the presence of `contacted` selects the rows, so a record in which nobody is marked yet
  // still gives the contact layout.
  const { studentIds, notes, contacted } = todo;
  // Only the children of this to-do go into the name lookup. An id with no match among `students`
  // is shown as "?" and keeps its place, so the count on the button still agrees with the list.
  const names = namesById(students.filter(child => studentIds.includes(child.student_id)));
  // The fold is local to this component and starts closed each time it is mounted.
  const isOpen = useSignal(false);
  const isLong = studentIds.length > UNFOLDED_MAX;
  const ids = isLong && !isOpen.value ? studentIds.slice(0, FOLDED_COUNT) : studentIds;
  const children = ids.map(id => ({
    id,
    name: names.get(id) ?? '?',
    note: notes?.get(id),
    onpick,
  }));

  return (
    <>
      {contacted ? (
        <ul
          class={styles.contacts}
          aria-label="Children to follow up"
          data-testid="dash-contact-list"
        >
          {children.map(child => (
            <ContactRow
              key={child.id}
              child={child}
              day={contacted.get(child.id) ?? null}
              oncontact={oncontact}
            />
          ))}
        </ul>
      ) : (
        <p class={styles.names}>
          <Dotted
            parts={children.map(child => (
              <>
                <NameButton {...child} />
                {child.note && <span class={styles.note}>{` (${child.note})`}</span>}
              </>
            ))}
          />
        </p>
      )}
      {contacted && contactError && <Alert tone="alert">Could not save: {contactError}</Alert>}
      {isLong && (
        <Button
          size="small"
          variant="quiet"
          class={styles.more}
          icon={isOpen.value ? 'up' : 'down'}
          aria-expanded={isOpen.value}
          onClick={() => {
            isOpen.value = !isOpen.value;
          }}
        >
          {isOpen.value ? 'Show fewer' : `Show all ${studentIds.length}`}
        </Button>
      )}
    </>
  );
}

/**
 * `onpick` travels with each child, so the whole object can be spread into `NameButton` from
 * either layout.
 */
interface NamedChild extends Pick<ChildHandlers, 'onpick'> {
  id: string;
  name: string;
  note: string | undefined;
}

function NameButton({ id, name, onpick }: NamedChild) {
  return (
    <button
      type="button"
      class={styles.name}
      data-testid="dash-todo-child"
      data-student={id}
      onClick={event => onpick(id, event.currentTarget)}
    >
      {name}
    </button>
  );
}

/**
 * `day` is the date of the contact, or null when the family is not marked. It alone decides the
 * button's label, look and action: a null day sends true, a set day sends false.
 */
interface ContactRowProps extends Pick<ChildHandlers, 'oncontact'> {
  child: NamedChild;
  day: string | null;
}

/** One button marks and undoes, so that the keyboard stays on it. */
function ContactRow({ child, day, oncontact }: ContactRowProps) {
  const { id, name, note } = child;
  return (
    <li
      class={styles.contact}
      data-testid="dash-contact"
      data-student={id}
      data-contacted={day ?? ''}
    >
      <div class={styles.family}>
        <NameButton {...child} />
        <p class={styles.state}>
          {note}
          {note && day && ' · '}
          {day && <b data-testid="dash-contacted">Contacted {formatDate(day)}</b>}
        </p>
      </div>
      <Button
        size="small"
        variant={day ? 'quiet' : 'plain'}
        aria-label={
          day ? `Undo “contacted” for ${name}` : `Mark ${name}'s family as contacted today`
        }
        data-testid={day ? 'dash-contact-undo' : 'dash-contact-mark'}
        onClick={() => oncontact(id, !day)}
      >
        {day ? 'Undo' : 'Contacted'}
      </Button>
    </li>
  );
}
