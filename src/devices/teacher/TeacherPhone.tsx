import type { Signal } from '@preact/signals';
import { useMemo, useRef } from 'preact/hooks';
import { ResultForLater } from '../../assessment/runs/result/ResultForLater.tsx';
import { dayNumberOf, localDate } from '../../base/dates.ts';
import { lacksSessionToday } from '../../rules/club/sessions/missing-session.ts';
import { todaysSession } from '../../rules/club/sessions/session-days.ts';
import { chosenSession } from '../../rules/devices/teacher/chosen-session.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { formatSessionDate, sessionLabel } from '../../rules/model/session-label.ts';
import { dateHere } from '../../shell/date-here.ts';
import { ImportClubFirst } from '../../shell/ImportClubFirst.tsx';
import { codeAddress } from '../../shell/phones/helper-address.ts';
import { LacksTodaysSession } from '../../shell/phones/LacksTodaysSession.tsx';
import { GetTheList, ImportFirstSession } from '../../shell/phones/NewerList.tsx';
import { OtherDaysSession, ToTodaysSession } from '../../shell/phones/OtherDaysSession.tsx';
import {
  deviceInClub,
  followsAnotherDevice,
  otherDeviceName,
} from '../../shell/phones/other-device.ts';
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
import { hasBegunNote, keptDraft } from './log/kept-draft.ts';
import { LiveLog } from './log/LiveLog.tsx';
import type { NoteDraft } from './log/note-draft.ts';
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
      <PhoneHeader classSession={null} data={undefined} />
      <ImportClubFirst />
    </>
  );
}

function PageOfClub({ club }: { club: Cohort }) {
  const records = usePhoneRecords(club);
  const { value: data, failure } = records;
  const sessions = data?.sessions ?? [];
  const today = localDate();
  const asked = chosenSession(sessions, router.query.get('session'), today);
  // A phone left on this page asks anew on the next club day.
  const isMeant = useKeptSignal(`meant ${asked?.class_session_id} ${today}`, false);
  const isSync = router.path === '/teacher/sync';
  const classSession = isSync && !isMeant.value ? sessionToSync(sessions, asked, today) : asked;
  const tryAgain = (
    <Button size="small" data-testid="read-again" onClick={records.read}>
      Try again
    </Button>
  );
  return (
    <>
      <PhoneHeader classSession={classSession} data={data} />
      {failure && (
        <Alert tone="alert" actions={tryAgain}>
          Could not load: {failure}
        </Alert>
      )}
      {!data && !failure && <Loading />}
      {data && !classSession && (
        <NoSession isFollowing={followsAnotherDevice(deviceInClub(club, data))} />
      )}
      {data && classSession && <ShownTab {...{ club, classSession, data, records, isMeant }} />}
    </>
  );
}

/**
 * A sync sends the notes of all sessions. On a club morning it brings today's, where the address still names the last
 * one; and one that brings a deletion must still say how it ended.
 */
function sessionToSync(
  sessions: readonly ClassSession[],
  asked: ClassSession | null,
  today: string,
): ClassSession | null {
  if (asked?.session_date === today) return asked;
  return todaysSession(sessions, today) ?? asked ?? chosenSession(sessions, null, today);
}

/** A phone that follows another device as a rule finds today's session there. */
function NoSession({ isFollowing }: { isFollowing: boolean }) {
  const other = otherDeviceName();
  return (
    <>
      <EmptyState
        icon="calendar"
        title="There is no class session yet. "
        data-testid="no-session"
        actions={isFollowing && <ImportFirstSession />}
      >
        {isFollowing && `Get ${other}’s sessions first.`}
      </EmptyState>
      <p>
        {isFollowing && `Are there none on ${other}? `}
        <Link href={href('/sessions')}>Make one in Sessions</Link>, then come back.
      </p>
    </>
  );
}

interface ShownTabProps extends TabProps {
  /** The adult has said that notes go into the session asked for, though it is another day's. */
  isMeant: Signal<boolean>;
}

function ShownTab({ isMeant, ...props }: ShownTabProps) {
  const sessionId = props.classSession.class_session_id;
  switch (router.path) {
    case '/teacher/queue':
      // Until the results are read, a check that is done would be listed as waiting.
      if (!props.data.placements) return props.records.failure ? null : <Loading />;
      return (
        <ResultForLater show="Show the queue">
          <OtherDaysSession
            device={deviceInClub(props.club, props.data)}
            shown={props.classSession}
            path="/teacher/queue"
          />
          <QueueTab key={sessionId} {...props} />
        </ResultForLater>
      );
    case '/teacher/sync':
      return <SyncTab key={codeAddress.taken} {...props} />;
    default:
      return <LogTab key={sessionId} {...props} draft={keptDraft(sessionId)} isMeant={isMeant} />;
  }
}

interface LogTabProps extends ShownTabProps {
  draft: Signal<NoteDraft>;
}

/** On a club day, notes go into another day's session only once the adult has said so. */
function LogTab({ isMeant, ...props }: LogTabProps) {
  const { club, classSession, data } = props;
  const { session_date } = classSession;
  const today = localDate();
  // A note begun in that session is finished in it, and its save can be undone. Before the next one the adult is asked.
  const { childIds, signal } = props.draft.value;
  const isBegun = useRef(false);
  if (signal || childIds.length > 0) isBegun.current = signal !== null;
  const log = (
    <>
      <BegunElsewhere {...props} />
      <LiveLog {...props} />
    </>
  );
  if (session_date === today) return log;
  const todays = todaysSession(data.sessions, today);
  const isClubDay = todays !== null || lacksSessionToday(data.sessions, today, club.start_date);
  return (
    <>
      <NotTodaysSession {...props} todays={todays} isClubDay={isClubDay} />
      {isClubDay && !isMeant.value && !isBegun.current ? (
        <div class="row">
          <Button
            data-testid="notes-for-other-day"
            onClick={() => {
              isMeant.value = true;
            }}
          >
            Write notes for {formatSessionDate(session_date)}
          </Button>
        </div>
      ) : (
        log
      )}
    </>
  );
}

/** A note stays in the session in which it was written, also when the adult is back only on the next club day. */
function BegunElsewhere({ classSession, data }: TabProps) {
  // Once: the next note takes the other's place in storage, and nothing may move under the finger.
  const begun = useMemo(() => {
    const found = data.sessions.find(({ class_session_id }) => hasBegunNote(class_session_id));
    if (found) keptDraft(found.class_session_id);
    return found;
  }, []);
  if (!begun || begun.class_session_id === classSession.class_session_id) return null;
  return (
    <Alert
      tone="careful"
      data-testid="begun-note"
      actions={
        <LinkButton
          size="small"
          href={href('/teacher/live-log', { session: begun.class_session_id })}
        >
          Finish that note
        </LinkButton>
      }
    >
      Your note for {sessionLabel(begun)} is not saved yet.
    </Alert>
  );
}

interface NotTodaysProps extends TabProps {
  todays: ClassSession | null;
  isClubDay: boolean;
}

/** The tabs' links keep their session, also when a sync has just brought today's. */
function NotTodaysSession({ club, classSession, data, todays, isClubDay }: NotTodaysProps) {
  const { session_date } = classSession;
  const words = `Notes here go into the session of ${formatSessionDate(session_date)}.`;
  if (todays) {
    return (
      <ToTodaysSession todays={todays} path="/teacher/live-log">
        {words}
      </ToTodaysSession>
    );
  }
  const device = deviceInClub(club, data);
  if (isClubDay) return <LacksTodaysSession device={device}>{words}</LacksTodaysSession>;
  // On the Sunday after a club day that this device knows nothing of.
  const isOld = dayNumberOf(localDate()) - dayNumberOf(session_date) >= 7;
  const mayLackNewer = isOld && followsAnotherDevice(device);
  return (
    <Alert tone="careful" data-testid="not-today" actions={mayLackNewer && <GetTheList />}>
      {dateHere()} {words}
      {mayLackNewer && ` If there was one since, get it from ${otherDeviceName()} first.`}
    </Alert>
  );
}
