/*
 * Edits one session in a dialog: its name, its end and its deletion, with ways to the check-in,
 * the club screen and the backup. What is offered is worked out at each draw from the session,
 * today's date, the rights of whoever is signed in and the backup folder. Changes go through the
 * shared actions, and the parent hears of a saved name or a deletion by callback. Delete swaps the
 * footer for a question and hides the other actions, while the name stays in view.
 */
import { useSignal } from '@preact/signals';
import { useId } from 'preact/hooks';
import { localDate, localDateOf } from '../../base/dates.ts';
import { getBackupFolder } from '../../data/sync/backup/backup-folder.ts';
import { PLAN_STATUS_LABELS } from '../../rules/assessment/big/assessment-windows.ts';
import { attendanceCounts } from '../../rules/club/sessions/attendance.ts';
import { planStatusOf } from '../../rules/club/sessions/session-days.ts';
import { hasRunOnItsDay } from '../../rules/model/begun.ts';
import { isCheckedIn } from '../../rules/model/check-in.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import {
  applySessionName,
  DAY_KIND_LABELS,
  labelAmong,
  sessionLabel,
} from '../../rules/model/session-label.ts';
import type { Student } from '../../rules/model/student.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { useRecords } from '../../shell/use-records.ts';
import { openClubScreen } from '../../shell/windows/big-screen-window.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { DeleteQuestion } from './DeleteQuestion.tsx';
import styles from './SessionDialog.module.css';
import { SessionNameField } from './SessionNameField.tsx';
import type { SessionActions } from './use-session-actions.ts';

interface EditSessionDialogProps {
  session: ClassSession;
  students: readonly Student[];
  sessions: readonly ClassSession[];
  actions: SessionActions;
  onClose: () => void;
  /**
   * Leaves the dialog for this session's check-in; the parent closes it and selects the session.
   */
  onCheckIn: () => void;
  /**
   * Gets the session as the rename returned it, which is newer than the `session` prop.
   */
  onSaved: (session: ClassSession) => void;
  onDeleted: () => void;
}

/**
 * The parent keys this by the session's id, so a delete question begun for one session can't carry
 * over to another.
 */
export function EditSessionDialog(props: EditSessionDialogProps) {
  const { session, students, actions, onClose, onCheckIn, onSaved, onDeleted } = props;
  const label = labelAmong(session, props.sessions);
  // Save stands in the dialog's footer, outside the form. This id ties the two together, so that
  // the button and the Enter key both end in `save`.
  const formId = useId();
  // Null until somebody types: another window may name the session while this dialog is open.
  const typed = useKeptSignal<string | null>(`name of ${session.class_session_id}`, null);
  // An emptied field counts as typed: with “Zoo” stored and '' typed the name is '', because `??`
  // passes over null and undefined only. That is how a name can be cleared.
  const name = typed.value ?? session.session_name ?? '';
  const isDeleting = useSignal(false);
  const status = planStatusOf(session);
  const mayDelete = signedIn.can('session.delete');
  // Shared by all the actions, so while one is being saved Save, End session and Delete are
  // disabled. Close still works, and the parent then ignores a late answer to a rename.
  const isBusy = actions.isBusy;
  // Moves the highlight: Run the session stands out until the session has run, then End session
  // does. Once it has ended, Run is plain too.
  const hasRun = hasRunOnItsDay(session);
  // Dates are text with the year first, so comparing them as strings compares days. The check-in
  // warning includes today, but the hint to delete needs an earlier day, as children may still
  // come.
  const today = localDate();
  // With a folder the end of a session saves one by itself.
  const folder = useRecords(getBackupFolder, []);
  // Offered only on the day the session ended, by the local calendar: one that ended yesterday
  // gets no button. The test is for null itself, so a folder that is still undefined doesn't bring
  // the button up.
  const hasToSaveBackup =
    session.ended_at &&
    localDateOf(session.ended_at) === today &&
    folder.value === null &&
    !signedIn.followsLaptop;
  // A phone beside the laptop can't tell.
  const lacksCheckIn =
    !isCheckedIn(session) && session.session_date <= today && !signedIn.followsLaptop;

  // Without `preventDefault` the browser would submit the form itself and load the page anew.
  async function save(event: Event): Promise<void> {
    event.preventDefault();
    // `applySessionName` hands back the same object when the name changes nothing, so comparing
    // identity is enough. Such a save writes nothing and just closes.
    if (typed.value === null || applySessionName(session, name) === session) return onClose();
    const saved = await actions.rename(session.class_session_id, name);
    // A failed rename gives nothing back: the dialog stays open with the typed name, and the
    // failure shows at the bottom.
    if (saved) onSaved(saved);
  }

  return (
    <Dialog
      title={label}
      onClose={onClose}
      actions={
        isDeleting.value ? (
          <DeleteQuestion
            session={session}
            label={label}
            actions={actions}
            onCancel={() => {
              isDeleting.value = false;
            }}
            onDeleted={onDeleted}
          />
        ) : (
          <>
            <Button onClick={onClose}>Close</Button>
            <Button type="submit" form={formId} variant="primary" disabled={isBusy}>
              Save
            </Button>
          </>
        )
      }
    >
      <div class="row">
        <StatusPill role="status" tone={status === 'ENDED' ? 'good' : 'info'}>
          {PLAN_STATUS_LABELS[status]}
        </StatusPill>
        <span>{DAY_KIND_LABELS[session.day_kind]}</span>
        <span class="muted">{countsText(session, students)}</span>
      </div>
      <form id={formId} noValidate class={styles.form} onSubmit={save}>
        <SessionNameField
          name={name}
          onName={text => {
            // From the first change on, the typed text hides a name that arrives from elsewhere.
            typed.value = text;
          }}
        />
        {name && (
          <p class="muted">
            Shows as <b>{sessionLabel({ ...session, session_name: name })}</b>
          </p>
        )}
      </form>
      {!isDeleting.value && (
        <>
          {lacksCheckIn && (
            <Alert
              tone="careful"
              data-testid="no-check-in"
              actions={
                <Button size="small" onClick={onCheckIn}>
                  Take attendance
                </Button>
              }
            >
              Check-in not taken.
              {mayDelete && session.session_date < today && ' Nobody came? Press Delete.'}
            </Alert>
          )}
          <div class={styles.actions}>
            <Button
              variant={hasRun || status === 'ENDED' ? 'plain' : 'sun'}
              onClick={() => openClubScreen(session.class_session_id)}
            >
              Run the session ↗
            </Button>
            {status !== 'ENDED' && signedIn.can('huddle.view') && (
              <Button
                variant={hasRun ? 'sun' : 'plain'}
                disabled={isBusy}
                onClick={() => void actions.end(session)}
              >
                End session
              </Button>
            )}
            {hasToSaveBackup && (
              <LinkButton variant="sun" href={href('/data/backup')}>
                Save a backup
              </LinkButton>
            )}
            {mayDelete && (
              <Button
                icon="delete"
                class={styles.delete}
                disabled={isBusy}
                onClick={() => {
                  isDeleting.value = true;
                }}
              >
                Delete
              </Button>
            )}
          </div>
        </>
      )}
      {actions.failure && <Alert tone="alert">{actions.failure}</Alert>}
    </Dialog>
  );
}

/**
 * With 8 present, 3 absent and 1 unmarked it gives “8 present · 3 absent · 1 not marked”. The last
 * part is dropped at zero.
 */
function countsText(session: ClassSession, students: readonly Student[]): string {
  const { present, absent, unmarked } = attendanceCounts(session, students);
  const counts = `${present} present · ${absent} absent`;
  return unmarked > 0 ? `${counts} · ${unmarked} not marked` : counts;
}
