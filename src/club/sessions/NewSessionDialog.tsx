import { useId, useState } from 'preact/hooks';
import { checkSessionDate, type SessionDateCode } from '../../rules/club/sessions/new-session.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { dayKindOf } from '../../rules/model/club-weeks.ts';
import { DAY_KIND_LABELS, sessionLabel } from '../../rules/model/session-label.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './SessionDialog.module.css';
import { SessionNameField } from './SessionNameField.tsx';
import type { SessionActions } from './use-session-actions.ts';

interface NewSessionDialogProps {
  /** The day that is offered first. */
  date: string;
  clubStart: string;
  sessions: readonly ClassSession[];
  actions: SessionActions;
  onClose: () => void;
  onCreated: (session: ClassSession) => void;
}

const DATE_PROBLEMS: Record<SessionDateCode, string> = {
  INVALID: 'Pick the date of the session.',
  BEFORE_WEEK1: 'This date is before week 1 of the club.',
  DUPLICATE: 'There is already a session on this date.',
};

export function NewSessionDialog(props: NewSessionDialogProps) {
  const { clubStart, sessions, actions, onClose, onCreated } = props;
  const formId = useId();
  // Once the session is stored, the page offers the next club day.
  const [offered] = useState(props.date);
  const picked = useKeptSignal<string | null>('date', null);
  const date = picked.value ?? offered;
  const name = useKeptSignal('name', '');
  const problem = checkSessionDate(date, clubStart, sessions);

  async function create(event: Event): Promise<void> {
    event.preventDefault();
    if (problem) return;
    const made = await actions.create(date, name.value);
    if (made) onCreated(made);
  }

  return (
    <Dialog
      title="New session"
      onClose={onClose}
      actions={
        <>
          <Button onClick={onClose}>Cancel</Button>
          <Button
            type="submit"
            form={formId}
            variant="primary"
            busy={actions.isBusy}
            disabled={problem !== null}
          >
            Create session
          </Button>
        </>
      }
    >
      <form id={formId} noValidate class={styles.form} onSubmit={create}>
        <TextField
          label="Date of the session"
          type="date"
          igbo={false}
          min={clubStart}
          value={date}
          onValue={typed => {
            picked.value = typed;
          }}
          error={problem && DATE_PROBLEMS[problem]}
        />
        <SessionNameField
          name={name.value}
          onName={typed => {
            name.value = typed;
          }}
        />
      </form>
      {!problem && (
        <p class={styles.summary}>
          <span class="muted small">{DAY_KIND_LABELS[dayKindOf(date)]}</span>
          <b>{sessionLabel({ session_date: date, session_name: name.value })}</b>
        </p>
      )}
      {actions.failure && <Alert tone="alert">{actions.failure}</Alert>}
    </Dialog>
  );
}
