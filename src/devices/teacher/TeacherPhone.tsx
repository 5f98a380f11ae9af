/*
 * Builds the teacher's page for the club held in the shared session, or a prompt to import one.
 * The records hook yields the data, a failure text and a way to read again; from the data, the
 * address and today's date one class session is picked, which the header and the shown tab share.
 * The router's path then decides between the note log, the queue and the sync tab. The note draft
 * is held above that choice, so changing tabs does not end its life.
 */
import { ResultForLater } from '../../assessment/runs/result/ResultForLater.tsx';
import { localDate } from '../../base/dates.ts';
import { chosenSession } from '../../rules/devices/teacher/chosen-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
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
import { EMPTY_DRAFT } from './log/note-draft.ts';
import { PhoneHeader } from './PhoneHeader.tsx';
import { QueueTab } from './queue/QueueTab.tsx';
import styles from './TeacherPhone.module.css';
import { type TabProps, usePhoneRecords } from './use-phone-records.ts';

const SyncTab = lazyPart(async () => (await import('./sync/SyncTab.tsx')).SyncTab, {
  waiting: <Loading />,
});

/** What an adult keeps open during a session: notes, the checks they ask for, and the way to the laptop. */
export function TeacherPhone() {
  // The page is keyed by the cohort's id, so a change of club mounts it afresh and no hook state
  // of the former club carries over.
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
      <PhoneHeader classSession={null} data={undefined} />
      <ImportClubFirst />
    </>
  );
}

function PageOfClub({ club }: { club: Cohort }) {
  const records = usePhoneRecords(club);
  const { value: data, failure } = records;
  const askedId = router.query.get('session');
  // Until the records are in, the choice runs on an empty list. That is why the empty state
  // further down also asks for the data: a missing session means something only once the list has
  // been read.
  const classSession = chosenSession(data?.sessions ?? [], askedId, localDate());
  const tryAgain = (
    <Button size="small" data-testid="read-again" onClick={records.read}>
      Try again
    </Button>
  );
  // Failure and data are looked at separately. With both present the alert stands above a working
  // tab; with neither, the spinner shows.
  return (
    <>
      <PhoneHeader classSession={classSession} data={data} />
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

function NoSession() {
  return (
    <EmptyState
      icon="calendar"
      title="There is no class session yet. "
      data-testid="no-session"
      // Sync is no way to it: that tab needs a session, too.
      actions={
        session.followsLaptop && (
          <LinkButton variant="primary" href={href('/import', { via: 'laptop' })}>
            Import from the laptop
          </LinkButton>
        )
      }
    >
      <Link href={href('/sessions')}>Make one in Sessions</Link>, then come back.
    </EmptyState>
  );
}

function ShownTab(props: TabProps) {
  const { classSession, data, records } = props;
  // The id is part of the draft's key, so each session has its own half-written note.
  const sessionId = classSession.class_session_id;
  // Kept here, a half-written note outlasts a look at another tab.
  const draft = useKeptSignal(`class note ${sessionId}`, EMPTY_DRAFT);
  // A path that is neither the queue nor sync falls to the log.
  switch (router.path) {
    case '/teacher/queue':
      // Until the results are read, a check that is done would be listed as waiting.
      if (!data.placements) return records.failure ? null : <Loading />;
      return (
        <ResultForLater show="Show the queue">
          <QueueTab key={sessionId} {...props} />
        </ResultForLater>
      );
    case '/teacher/sync':
      // A new value of this key throws the tab's state away and mounts it again.
      return <SyncTab key={codeAddress.taken} {...props} />;
    default:
      return <LiveLog key={sessionId} {...props} draft={draft} />;
  }
}
