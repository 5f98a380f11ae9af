import { useSignal } from '@preact/signals';
import { useId, useState } from 'preact/hooks';
import { hasLostTime, localDate } from '../../base/dates.ts';
import { childrenText } from '../../base/figure-text.ts';
import { PLAN_STATUS_LABELS } from '../../rules/assessment/big/assessment-windows.ts';
import {
  type AttendanceCounts,
  attendanceCounts,
  childrenOnRoll,
} from '../../rules/club/sessions/attendance.ts';
import { hasEndedEarly } from '../../rules/club/sessions/early-sessions.ts';
import { planStatusOf } from '../../rules/club/sessions/session-days.ts';
import { hasRunOnItsDay } from '../../rules/model/begun.ts';
import { hasFallenOut, isCheckedIn } from '../../rules/model/check-in.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import {
  applySessionName,
  DAY_KIND_LABELS,
  labelAmong,
  sessionLabel,
} from '../../rules/model/session-label.ts';
import type { Student } from '../../rules/model/student.ts';
import { dateHere } from '../../shell/date-here.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { addressParams, href } from '../../shell/routing/router.ts';
import { mayOpenPath } from '../../shell/session/permissions.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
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
  isCheckInForgotten: boolean;
  /** Those whom a check-in has left out. */
  forgotten: readonly Student[];
  students: readonly Student[];
  sessions: readonly ClassSession[];
  actions: SessionActions;
  onClose: () => void;
  onCheckIn: () => void;
  onSaved: (session: ClassSession) => void;
  onDeleted: () => void;
}

export function EditSessionDialog(props: EditSessionDialogProps) {
  const { session, students, forgotten, actions, onClose, onCheckIn, onSaved, onDeleted } = props;
  const label = labelAmong(session, props.sessions);
  const formId = useId();
  // Null until somebody types: another window may name the session while this dialog is open.
  const typed = useKeptSignal<string | null>(`name of ${session.class_session_id}`, null);
  const name = typed.value ?? session.session_name ?? '';
  const isDeleting = useSignal(false);
  const status = planStatusOf(session);
  // Its button leaves an empty place: a second press must not meet "Delete".
  const [wasOpen] = useState(status !== 'ENDED');
  const mayEnd = wasOpen && signedIn.can('huddle.view');
  // Whoever pressed "End session" on another page has only this question to answer.
  const [isHereToEnd] = useState(() => mayEnd && addressParams().has('end'));
  const isBusy = actions.isBusy;
  const hasRun = hasRunOnItsDay(session);
  const hasCheckIn = isCheckedIn(session);
  const counts = attendanceCounts(session, childrenOnRoll([session], students));
  const hasTakenPlace = hasRun || hasCheckIn;
  const today = localDate();
  const isToCome = session.session_date > today;
  const isEndedEarly = hasEndedEarly(session, today);
  const isDatedAhead = hasCheckIn && !hasLostTime(today) && (isToCome || isEndedEarly);
  const lacksCheckIn = props.isCheckInForgotten && !isToCome;
  const isEverybodyAway = !isHereToEnd && hasFallenOut(session);
  // Volunteers try the big screen out at home, or with each other, before the first children come.
  const mayBeTryOut =
    lacksCheckIn &&
    hasRun &&
    session.session_date < today &&
    !hasFallenOut(session) &&
    signedIn.can('session.delete');

  async function save(event: Event): Promise<void> {
    event.preventDefault();
    if (typed.value === null || applySessionName(session, name) === session) return onClose();
    const saved = await actions.rename(session.class_session_id, name);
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
            {!isHereToEnd && (
              <Button type="submit" form={formId} variant="primary" disabled={isBusy}>
                Save
              </Button>
            )}
          </>
        )
      }
    >
      <div class="row">
        <StatusPill role="status" tone={status === 'ENDED' ? 'good' : 'info'}>
          {PLAN_STATUS_LABELS[status]}
        </StatusPill>
        <span>{DAY_KIND_LABELS[session.day_kind]}</span>
        <span class="muted">{countsText(counts)}</span>
      </div>
      {!isHereToEnd && (
        <form id={formId} noValidate class={styles.form} onSubmit={save}>
          <SessionNameField
            name={name}
            onName={text => {
              typed.value = text;
            }}
          />
          <p class="muted">
            Shows as <b>{sessionLabel({ ...session, session_name: name })}</b>
          </p>
        </form>
      )}
      {isHereToEnd && !isDeleting.value && (status === 'ENDED' || !lacksCheckIn) && (
        <Alert tone={status === 'ENDED' ? 'good' : 'careful'} data-testid="press-end">
          {status === 'ENDED'
            ? '✓ This session has ended.'
            : 'Is this session over? “End session” closes it.'}
        </Alert>
      )}
      {lacksCheckIn && !isDeleting.value && (
        <Alert
          tone="careful"
          data-testid="no-check-in"
          actions={
            <Button size="small" autofocus={isHereToEnd} onClick={onCheckIn}>
              Take attendance
            </Button>
          }
        >
          {isEverybodyAway
            ? 'Everybody is marked absent. If the club didn’t meet, press Delete.'
            : `Check-in not taken. Mark who came${isHereToEnd && status !== 'ENDED' ? ', then press Edit session, End session' : ''}.`}
          {mayBeTryOut &&
            ' Nobody came, or only tried out? Press Delete, or its lessons count as taught.'}
        </Alert>
      )}
      {mayEnd && forgotten.length > 0 && !isToCome && !isDeleting.value && (
        <Alert
          tone="careful"
          data-testid="not-marked"
          actions={
            <Button size="small" onClick={onCheckIn}>
              Take attendance
            </Button>
          }
        >
          {forgottenText(counts, forgotten.length)}
        </Alert>
      )}
      {isDatedAhead && !isDeleting.value && signedIn.can('session.delete') && (
        <Alert tone="careful" data-testid="dated-ahead">
          {isToCome
            ? 'Children are marked here, but the day is still to come.'
            : 'Children were marked here before this day, and the session was ended.'}{' '}
          {dateHere()} If this date is wrong, set it right first.{' '}
          {!isToCome && 'Was it wrong before, and the club has met today? Leave all as it is. '}
          Only tried out? Delete this session and make it again. Did the children come on another
          day? Mark them in that day’s session, then delete this one before you teach.{' '}
          {isEndedEarly
            ? 'Does the club meet on this day, too? Then make it again and check its lessons.'
            : 'Otherwise correct the marks on the day.'}
        </Alert>
      )}
      {isEndedEarly && !hasCheckIn && !isDeleting.value && (
        <Alert tone="careful" data-testid="ended-ahead">
          This session was ended before its day. By mistake? Delete it, then make it again.
        </Alert>
      )}
      {!isDeleting.value && (
        <div class={styles.actions}>
          {!isHereToEnd && (
            <Button
              variant={hasRun || status === 'ENDED' ? 'plain' : 'sun'}
              onClick={() => openClubScreen(session.class_session_id)}
            >
              Run the session ↗
            </Button>
          )}
          {mayEnd && (
            <Button
              class={status === 'ENDED' ? styles.gone : undefined}
              variant={(isHereToEnd || hasRun) && !lacksCheckIn ? 'sun' : 'plain'}
              autofocus={isHereToEnd && !lacksCheckIn}
              disabled={isBusy || status === 'ENDED'}
              onClick={() => void actions.end(session)}
            >
              End session
            </Button>
          )}
          <LinkButton href={href('/huddle', { session: session.class_session_id })}>
            Session review
          </LinkButton>
          {(!isHereToEnd || isDatedAhead || mayBeTryOut) && signedIn.can('session.delete') && (
            <Button
              icon="delete"
              disabled={isBusy}
              onClick={() => {
                isDeleting.value = true;
              }}
            >
              Delete
            </Button>
          )}
        </div>
      )}
      {!isHereToEnd && !isDeleting.value && (
        <p class="muted">
          ↗ opens the big screen. Your own page for the class:{' '}
          <Link href={href('/class', { session: session.class_session_id })}>Run the session</Link>
        </p>
      )}
      {/* The next check-in asks who has practised. */}
      {mayEnd && hasTakenPlace && !isDeleting.value && mayOpenPath('/home-hub') && (
        <p>
          Send the families the week’s practice: <Link href={href('/home-hub')}>Home Practice</Link>
        </p>
      )}
      {actions.failure && <Alert tone="alert">{actions.failure}</Alert>}
    </Dialog>
  );
}

function countsText({ present, absent, unmarked }: AttendanceCounts): string {
  const counts = `${present} present · ${absent} absent`;
  return unmarked > 0 ? `${counts} · ${unmarked} not marked` : counts;
}

function forgottenText({ present }: AttendanceCounts, forgotten: number): string {
  if (present === 0) {
    return 'Nobody is marked present. Mark who came, or press “Everyone else absent”.';
  }
  return `${childrenText(forgotten)} not marked. Away? Press “Everyone else absent”, or the app can’t tell who misses weeks.`;
}
