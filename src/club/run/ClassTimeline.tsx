/*
 * Loads the session named in the route and hands it, with its timeline, to SessionRun. What was
 * read passes through OpenRun, which can put this window's own run in place of the stored one, and
 * the timeline is worked out from the result. Until something has been read the page shows loading
 * or the failure; a read without the session leads to SessionGone.
 */
import { useEffect, useMemo } from 'preact/hooks';
import { loadRunRecords, withRunSession } from '../../data/club/run-records.ts';
import { readyMadePlan } from '../../rules/club/run/ready-made-plan.ts';
import { sessionTimeline } from '../../rules/club/run/session-timeline.ts';
import { isOneAdult } from '../../rules/club/sessions/session-adults.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { router } from '../../shell/routing/router.ts';
import { useRecords } from '../../shell/use-records.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { onScreenMessage } from '../../shell/windows/screen-channel.ts';
import { onSeenAgain } from '../../shell/windows/window-return.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { OpenRun } from './open-run.ts';
import { SessionGone } from './SessionGone.tsx';
import { RUN_TITLE, SessionRun } from './SessionRun.tsx';

/** The page on which the adults run one class session. */
export function ClassTimeline() {
  // The id is also the key of ClubTimeline. OpenRun is made once per mount, so another session
  // needs a fresh mount to get its own.
  const sessionId = router.query.get('session');
  return (
    <WithClub title={RUN_TITLE} icon="teach">
      {club => <ClubTimeline key={sessionId} club={club} sessionId={sessionId} />}
    </WithClub>
  );
}

function ClubTimeline({ club, sessionId }: { club: Cohort; sessionId: string | null }) {
  const records = useRecords(() => loadRunRecords(club.cohort_id, sessionId), []);
  const open = useMemo(() => new OpenRun(records), []);

  // Changes made elsewhere arrive in two ways: a full read when the window is seen again, and a
  // message that the run has moved. Both listeners end with the page.
  useEffect(() => {
    const stopWatching = onSeenAgain(records.read);
    const stopListening = onScreenMessage(message => {
      if (message.kind === 'timeline') void open.follow(message.class_session_id);
    });
    return () => {
      stopWatching();
      stopListening();
    };
  }, []);

  // The shell reads the club again at every move, so a new object is not yet a new config.
  const config = useMemo(() => club.config, [club.updated_at]);
  const { value: read, failure } = records;
  const ownRun = open.ownRun.value;
  // ownRun is listed because inWindow may answer differently once it changes, even when nothing
  // new was read. The fallback to `read` keeps “read, but no such session” apart from “not read
  // yet”, which stays null.
  const value =
    useMemo(
      () => read?.session && withRunSession(read, open.inWindow(read.session)),
      [read, ownRun],
    ) ?? read;
  const session = value?.session;
  const timeline = useMemo(() => {
    if (!value || !session) return null;
    const { sessions, staffMode } = value;
    return sessionTimeline(
      session,
      config,
      readyMadePlan({ config, sessions }, session, staffMode),
    );
  }, [value, config]);

  // A failed read does not take away a session already on screen; it is passed on to SessionRun
  // with a button to try again.
  const readFailure = failure !== null && (
    <Alert
      tone="alert"
      actions={
        <Button size="small" data-testid="read-again" onClick={records.read}>
          Try again
        </Button>
      }
    >
      {value ? 'Could not read the latest changes' : 'Could not open the timeline'}: {failure}
    </Alert>
  );
  if (!value) {
    return (
      <div class="page">
        <PageHeader title={RUN_TITLE} />
        {readFailure || <Loading />}
      </div>
    );
  }
  // Records are there at this point, so a missing session is really absent and not still loading.
  if (!session || !timeline) return <SessionGone title={RUN_TITLE} />;
  return (
    <SessionRun
      key={session.class_session_id}
      day={{
        config,
        records: value,
        session,
        timeline,
        isAlone:
          timeline.staff_mode === '2_ADULTS' &&
          isOneAdult(session.club_plan, value.teachers, !isTouchDevice()),
      }}
      open={open}
      readFailure={readFailure}
    />
  );
}
