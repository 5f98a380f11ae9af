/*
 * Shows the planning screen for the session named in the address, or for the templates when none
 * is named. One Planner is held for each session id in turn; it is loaded on mount and refreshed
 * after merges, on return to the window and on timeline messages. At each render, screenOf turns
 * the planner's plan, records and error into a title, a body and an edit flag, which the page sets
 * under a shared header and quick bar.
 */
import { useEffect, useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { nextOpenSession, suggestedSessionDate } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { mayOpenPath } from '../../shell/session/permissions.ts';
import { session } from '../../shell/session/session.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { useAfterMerge } from '../../shell/windows/merges.ts';
import { onScreenMessage } from '../../shell/windows/screen-channel.ts';
import { useOnReturn } from '../../shell/windows/window-return.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { QuickBar } from './frame/QuickBar.tsx';
import styles from './LessonPlanner.module.css';
import { Planner, SESSION_GONE } from './planner.ts';
import { ScheduleBuilder } from './ScheduleBuilder.tsx';

/** The schedule builder: the plan of the session that the address names, else of a template. */
export default function LessonPlanner() {
  return (
    <WithClub title="Plan a lesson" icon="calendar">
      {club => <PlannerPage club={club} />}
    </WithClub>
  );
}

function PlannerPage({ club }: { club: Cohort }) {
  // An empty `session` value counts as missing: both give null, which means template mode.
  const planner = usePlanner(club, router.query.get('session') || null);
  const records = planner.records.value;
  // The session picker stays while the next session loads, and with it the keyboard's place.
  const sessions = useRef<readonly ClassSession[]>([]);
  if (records) sessions.current = records.sessions;

  // Only the last branch of screenOf sets canEdit, so the loading, missing-session and refusal
  // screens leave it false.
  const { title, body, canEdit = false } = screenOf(planner);
  return (
    <div class={styles.page} data-testid="planner-page">
      <PageHeader title={title} underTabs />
      <QuickBar planner={planner} sessions={sessions.current} canEdit={canEdit} />
      {body}
    </div>
  );
}

/** Not made anew for a new club record: every saved template brings one. */
function usePlanner(club: Cohort, sessionId: string | null): Planner {
  // Going from one session to another builds a new planner; the effects below then close the old
  // one and load the new one.
  const planner = useMemo(() => new Planner(club, sessionId), [sessionId]);
  useEffect(() => {
    // The function that onScreenMessage returns serves as the effect's cleanup, so a replaced
    // planner stops listening.
    void planner.load();
    // Also for another session: its plan may have given this one other lessons.
    return onScreenMessage(({ kind }) => kind === 'timeline' && void planner.refresh());
  }, [planner]);
  // Not a frame later: a save that failed in between would be reported nowhere.
  useLayoutEffect(() => () => planner.close(), [planner]);
  // Handed over without its object, so refresh must not depend on how it is called.
  useAfterMerge(planner.refresh);
  useOnReturn(planner.refresh);
  return planner;
}

/**
 * The order of the checks matters: data first, then a missing session, then the right to edit
 * templates, and the builder last.
 */
function screenOf(planner: Planner) {
  const plan = planner.plan.value;
  const records = planner.records.value;
  if (!plan || !records) return { title: 'Plan a lesson', body: <NotLoaded planner={planner} /> };

  const { sessionId, club } = planner;
  if (sessionId && !planner.day.session) {
    const toSessions = <LinkButton href={href('/sessions')}>All sessions</LinkButton>;
    return { title: 'Plan this lesson', body: <Alert actions={toSessions}>{SESSION_GONE}</Alert> };
  }

  const today = localDate();
  // With a session id this is false whatever the list holds, so the hint belongs to template mode
  // on /schedule alone.
  const lacksNext =
    !sessionId && router.path === '/schedule' && !nextOpenSession(records.sessions, today);
  const hint = lacksNext && (
    <NextSessionHint date={suggestedSessionDate(records.sessions, today, club.start_date)} />
  );
  const templateTitle = lacksNext ? 'Plan the next session' : 'Lesson plan templates';
  // Only template mode is checked here; a named session goes on to the builder.
  if (!sessionId && !session.can('timeline.edit')) {
    const refusal = (
      <Alert>
        Only the lead teacher can change the lesson plan templates. Pick a session under Teach ›
        Schedule Builder to plan a lesson.
      </Alert>
    );
    // The hint wins over the refusal: without the right to edit, a user who lacks a next session
    // reads how to get one.
    return { title: templateTitle, body: hint || refusal };
  }
  // The key remounts the builder when the session changes, so its local state does not carry over.
  return {
    title: sessionId ? 'Plan this lesson' : templateTitle,
    body: <ScheduleBuilder key={sessionId} {...{ planner, plan, records, hint }} />,
    canEdit: true,
  };
}

function NotLoaded({ planner }: { planner: Planner }) {
  const error = planner.error.value;
  // Reached only while the plan or records are missing, so no error means that loading is still
  // under way.
  if (!error) return <Loading />;
  return (
    <Alert tone="alert" actions={<Button onClick={planner.load}>Try again</Button>}>
      Could not open the plan: {error.text}
    </Alert>
  );
}

function NextSessionHint({ date }: { date: string }) {
  // An empty date skips sessionLabel, and the title then starts "Next session: none yet".
  const label = date ? sessionLabel({ session_date: date }) : 'none yet';
  return (
    <Alert
      data-testid="plan-next-class"
      title={<span data-testid="plan-next-label">Next session: {label} — not created yet</span>}
    >
      <p data-testid="plan-next-hint">
        {mayOpenPath('/sessions') ? (
          <>
            Add it on the <Link href={href('/sessions')}>Teach › Sessions</Link> calendar, then plan
            it here.
          </>
        ) : (
          'A teacher can add it under Teach › Sessions.'
        )}
      </p>
    </Alert>
  );
}
