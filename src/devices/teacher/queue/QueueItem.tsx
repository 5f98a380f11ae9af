/*
 * Shows one check that a note asked for: the child, the status, what is to be done, where it came
 * from and the note's own words. Start and Cancel appear only while the check is QUEUED, so a
 * finished or cancelled one is just a record. The row keeps no state: the busy flag and the cancel
 * handler come from its parent, and Start is a plain link.
 */
import {
  type TriggeredObservation,
  triggerLaunchTarget,
} from '../../../rules/assessment/notes/triggers.ts';
import {
  checkText,
  sourceText,
  TRIGGER_STATUS_LABELS,
} from '../../../rules/devices/teacher/note-words.ts';
import type { Student } from '../../../rules/model/student.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { ChildName } from '../../../ui/ChildName.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import styles from './QueueTab.module.css';

/**
 * CANCELLED is listed without a tone, so that each status can be looked up here without a special
 * case.
 */
const STATUS_TONES = { QUEUED: 'careful', DONE: 'good', CANCELLED: undefined } as const;

interface Props {
  note: TriggeredObservation;
  /**
   * Undefined when the note's child is not in this device's list. The row still shows then, and
   * can be started or cancelled.
   */
  child: Student | undefined;
  students: readonly Student[];
  /** Of a note from another session. */
  day: string | null;
  /** The session shown now: a check counts for it, whenever it was asked for. */
  sessionId: string;
  /**
   * Holds back Cancel only. Start is a link and stays usable while another row is being cancelled.
   */
  isBusy: boolean;
  onCancel: () => void;
}

export function QueueItem(props: Props) {
  const { note, child, students, day, sessionId, isBusy, onCancel } = props;
  const { status, type } = note.trigger;
  // Worked out from the session on show, not from note.session_id: a check asked for in session A
  // and started during B is opened for B.
  const { path, query } = triggerLaunchTarget(note, sessionId);
  // Start and Cancel read the same in every row, so both point to the child's name for screen
  // readers. The id comes from the note, as one child can have several notes in the list and ids
  // must not repeat on a page.
  const nameId = `queue-${note.id}`;
  return (
    <li
      class={styles.item}
      data-testid="queue-item"
      data-status={status}
      data-type={type}
      data-id={note.id}
    >
      <p class={styles.who}>
        <b id={nameId} data-testid="queue-item-name">
          {child ? <ChildName child={child} among={students} /> : 'A child not on this device'}
        </b>
        <StatusPill
          tone={STATUS_TONES[status]}
          class={styles.status}
          data-testid="queue-item-status"
          data-status={status}
        >
          {TRIGGER_STATUS_LABELS[status]}
        </StatusPill>
      </p>
      <p data-testid="queue-item-what">{checkText(note.trigger)}</p>
      <p class={styles.small}>{sourceText(note, day)}</p>
      {note.note && <p class={styles.quote}>“{note.note}”</p>}
      {status === 'QUEUED' && (
        <div class={styles.actions}>
          <LinkButton
            variant="primary"
            icon="play"
            href={href(path, query)}
            aria-describedby={nameId}
            data-testid="queue-start"
          >
            Start
          </LinkButton>
          <Button
            disabled={isBusy}
            aria-describedby={nameId}
            data-testid="queue-cancel"
            onClick={onCancel}
          >
            Cancel
          </Button>
        </div>
      )}
    </li>
  );
}
