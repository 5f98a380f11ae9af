/*
 * Asks in one or two steps whether a session may go. It loads the club's records and works out
 * which kinds are linked to the session. With none, the first yes deletes; with some, it leads to
 * a second question that says what goes and what stays. Both steps share the Cancel button, the
 * focus and the same removal.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { loadClubEvidence } from '../../data/club/club-records.ts';
import {
  deleteConsequences,
  linkedRecordKinds,
  linkedRecordsSentence,
} from '../../rules/club/sessions/session-deletion.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import styles from './SessionDialog.module.css';
import type { SessionActions } from './use-session-actions.ts';

interface DeleteQuestionProps {
  session: ClassSession;
  label: string;
  actions: SessionActions;
  onCancel: () => void;
  /**
   * Runs once the removal has succeeded, not at the press.
   */
  onDeleted: () => void;
}

/** Asks before a session is deleted; twice when children's records hang on it. */
export function DeleteQuestion({
  session,
  label,
  actions,
  onCancel,
  onDeleted,
}: DeleteQuestionProps) {
  // Reads the records of the whole club; `linkedRecordKinds` narrows them to this session.
  const evidence = useRecords(() => loadClubEvidence(session.cohort_id), []);
  // Cancel takes this component out of the dialog, so asking again begins at the first question.
  const isSecond = useSignal(false);
  const question = useRef<HTMLDivElement>(null);

  // The button that had the focus is gone; the question takes it and is read out.
  useEffect(() => question.current?.focus(), [isSecond.value]);

  async function remove(): Promise<void> {
    // After a failure the question stays, and the dialog around it shows what went wrong.
    if (await actions.remove(session)) onDeleted();
  }

  // Null means not known yet and keeps the delete button disabled. An empty list means that
  // nothing is linked.
  const kinds = evidence.value ? linkedRecordKinds(session, evidence.value) : null;
  const isBusy = actions.isBusy;
  const cancel = (
    <Button disabled={isBusy} onClick={onCancel}>
      Cancel
    </Button>
  );
  if (isSecond.value && kinds) {
    const { goes, stays } = deleteConsequences(kinds);
    return (
      <>
        <div ref={question} tabIndex={-1} role="alert" class={styles.question}>
          <b>This session has children’s records. Delete it anyway?</b>
          <ul>
            {goes && <li>{goes}</li>}
            {stays && <li>{stays}</li>}
          </ul>
        </div>
        {cancel}
        <Button variant="danger" busy={isBusy} onClick={remove}>
          {isBusy ? 'Deleting…' : 'Delete it anyway'}
        </Button>
      </>
    );
  }
  const isLinked = kinds !== null && kinds.length > 0;
  return (
    <>
      <div ref={question} tabIndex={-1} class={styles.question}>
        <p>
          <b>Delete {label}?</b> This cannot be undone.
        </p>
        <Loaded records={evidence} what="the session’s records">
          {() => (
            <p>
              {linkedRecordsSentence(kinds!) ||
                'Nothing has been recorded for any child in this session.'}{' '}
              Its lesson plan, if any, is deleted with it. Other devices delete it too the next time
              they import from this device.
            </p>
          )}
        </Loaded>
      </div>
      {cancel}
      <Button
        variant="danger"
        busy={isBusy}
        disabled={!kinds}
        onClick={() => {
          // With two linked kinds this press only changes the question; with none it deletes at
          // once.
          if (isLinked) isSecond.value = true;
          else void remove();
        }}
      >
        {isBusy ? 'Deleting…' : 'Yes, delete'}
      </Button>
    </>
  );
}
