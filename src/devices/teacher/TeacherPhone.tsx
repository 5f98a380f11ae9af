import { localDate } from '../../base/dates.ts';
import { todaysSession } from '../../rules/club/sessions/session-days.ts';
import { chosenSession } from '../../rules/devices/teacher/chosen-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { dateHere } from '../../shell/date-here.ts';
import { ImportClubFirst } from '../../shell/ImportClubFirst.tsx';
import { codeAddress } from '../../shell/phones/helper-address.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { lazyPart } from '../../ui/lazy-part.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { EmptyState } from '../../ui/status/EmptyState.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { LiveLog } from './log/LiveLog.tsx';
import { EMPTY_DRAFT, type NoteDraft } from './log/note-draft.ts';
import { PhoneHeader } from './PhoneHeader.tsx';
import { QueueTab } from './queue/QueueTab.tsx';
import styles from './TeacherPhone.module.css';
import { type TabProps, usePhoneRecords } from './use-phone-records.ts';

const SyncTab = lazyPart(async () => (await import('./sync/SyncTab.tsx')).SyncTab, {
  waiting: <Loading />,
});

/** What an adult keeps open during a session: notes, the checks they ask for, and the way to the laptop. */
export function TeacherPhone() {
  const club = session.cohort;
  return (
    <div class={styles.page} data-testid="teacher-phone">
      {club ? <PageOfClub key={club.cohort_id} club={club} /> : <NoClub />}
    </div>
  );
}

function NoClub() {
  return (
    <>
      <PhoneHeader classSession={null} observations={[]} />
      <ImportClubFirst />
    </>
  );
}

function PageOfClub({ club }: { club: Cohort }) {
  const records = usePhoneRecords(club);
  const { value: data, failure } = records;
  const sessions = data?.sessions ?? [];
  const askedId = router.query.get('session');
  // A sync sends the notes of all sessions. One that brings a deletion must still say how it ended.
  const isForAll = router.path === '/teacher/sync';
  const classSession =
    chosenSession(sessions, askedId, localDate()) ??
    (isForAll ? chosenSession(sessions, null, localDate()) : null);
  const tryAgain = (
    <Button size="small" data-testid="read-again" onClick={records.read}>
      Try again
    </Button>
  );
  return (
    <>
      <PhoneHeader classSession={classSession} observations={data?.observations ?? []} />
      {failure && (
        <Alert tone="alert" actions={tryAgain}>
          Could not load: {failure}
        </Alert>
      )}
      {!data && !failure && <Loading />}
      {data && !classSession && <NoSession />}
      {data && classSession && <ShownTab {...{ club, classSession, data, records }} />}
    </>
  );
}

/** Without a session there is no Sync tab, and the laptop as a rule has today's already. */
function NoSession() {
  return (
    <>
      <EmptyState
        icon="calendar"
        title="There is no class session yet. "
        data-testid="no-session"
        actions={
          <LinkButton
            variant="primary"
            href={href('/import', { via: 'laptop' })}
            data-testid="sync-import"
          >
            Import from the laptop
          </LinkButton>
        }
      >
        Get the laptop’s sessions first.
      </EmptyState>
      <p>
        The laptop has none? <Link href={href('/sessions')}>Make one in Sessions</Link>, then come
        back.
      </p>
    </>
  );
}

function ShownTab(props: TabProps) {
  const sessionId = props.classSession.class_session_id;
  // Kept here, a half-written note outlasts a look at another tab.
  const draft = useKeptSignal<NoteDraft>(`note ${sessionId}`, EMPTY_DRAFT);
  switch (router.path) {
    case '/teacher/queue':
      // Until the results are read, a check that is done would be listed as waiting.
      if (!props.data.placements) return props.records.failure ? null : <Loading />;
      return <QueueTab key={sessionId} {...props} />;
    case '/teacher/sync':
      return <SyncTab key={codeAddress.taken} {...props} />;
    default:
      return (
        <>
          <NotTodaysSession {...props} />
          <LiveLog key={sessionId} {...props} draft={draft} />
        </>
      );
  }
}

/** The tabs' links keep their session, also when a sync has just brought today's. */
function NotTodaysSession({ classSession, data }: TabProps) {
  if (classSession.session_date === localDate()) return null;
  const todays = todaysSession(data.sessions, localDate());
  if (!todays) {
    return (
      <Alert tone="careful" data-testid="not-today">
        {dateHere()} These notes go into another day’s session.
      </Alert>
    );
  }
  const address = href('/teacher/live-log', { session: todays.class_session_id });
  return (
    <Alert tone="careful" data-testid="not-today">
      These notes go into another day’s session. <Link href={address}>Open today’s session</Link>
    </Alert>
  );
}
