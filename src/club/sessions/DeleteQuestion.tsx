import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import { loadClubEvidence } from '../../data/club/club-records.ts';
import {
  deleteConsequences,
  type LinkedRecordKind,
  linkedRecordKinds,
  linkedRecordsSentence,
} from '../../rules/club/sessions/session-deletion.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import { Button } from '../../ui/Button.tsx';
import { Loading } from '../../ui/Loading.tsx';
import styles from './SessionDialog.module.css';
import type { SessionDeeds } from './use-session-deeds.ts';

interface DeleteQuestionProps {
  session: ClassSession;
  deeds: SessionDeeds;
  onCancel: () => void;
  onDeleted: () => void;
}

/** Asks before a session is deleted; twice when children's records hang on it. */
export function DeleteQuestion({ session, deeds, onCancel, onDeleted }: DeleteQuestionProps) {
  const linked = useSignal<readonly LinkedRecordKind[] | null>(null);
  const isSecond = useSignal(false);
  const question = useRef<HTMLDivElement>(null);

  useEffect(() => {
    loadClubEvidence(session.cohort_id).then(
      evidence => {
        linked.value = linkedRecordKinds(session, evidence);
      },
      error => {
        deeds.problem.value = `Could not delete: ${messageOf(error)}`;
        onCancel();
      },
    );
  }, []);
  // The button that had the focus is gone; the question takes it and is read out.
  useEffect(() => question.current?.focus(), [isSecond.value]);

  async function remove(): Promise<void> {
    if (await deeds.remove(session)) onDeleted();
  }

  const kinds = linked.value;
  const isBusy = deeds.isBusy.value;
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
          <b>Delete {sessionLabel(session)}?</b> This cannot be undone.
        </p>
        {kinds ? (
          <p>
            {linkedRecordsSentence(kinds) ||
              'Nothing has been recorded for any child in this session.'}{' '}
            Its lesson plan, if any, is deleted with it. Other devices delete it too the next time
            they import from this device.
          </p>
        ) : (
          <Loading />
        )}
      </div>
      {cancel}
      <Button
        variant="danger"
        busy={isBusy}
        disabled={!kinds}
        onClick={() => {
          if (isLinked) isSecond.value = true;
          else void remove();
        }}
      >
        {isBusy ? 'Deleting…' : 'Yes, delete'}
      </Button>
    </>
  );
}
