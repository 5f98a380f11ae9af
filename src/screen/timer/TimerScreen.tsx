/*
 * Follows today's session and turns its stored run into what the projector shows. The run is first
 * reduced to what may be projected, then given a status that moves with the clock, and from that
 * status come the overlay, the columns and the page. Presses go the other way: Space or the start
 * button asks for a change of the stored session, and the screen follows the result. The overlay
 * is drawn beside the page, so the page stays up to date under it.
 */
import { useMemo } from 'preact/hooks';
import { loadStaffMode } from '../../data/club/staff-mode.ts';
import { queueCapacity } from '../../rules/assessment/big/queue-capacity.ts';
import { classNamesForGroup } from '../../rules/club/classes/band-rows.ts';
import { readyMadePlan } from '../../rules/club/run/ready-made-plan.ts';
import { isEventDriven } from '../../rules/course/run/is-event-driven.ts';
import { classReader } from '../../rules/screen/class-texts.ts';
import { withTimelineAction } from '../../rules/screen/timeline-changes.ts';
import { withClassStarted } from '../../rules/screen/timer/class-timer.ts';
import { projectedRun } from '../../rules/screen/timer/projected-run.ts';
import { seatColumns } from '../../rules/screen/timer/timer-columns.ts';
import { href } from '../../shell/routing/router.ts';
import { KeyCap } from '../frame/KeyLine.tsx';
import look from '../frame/look.module.css';
import { ScreenNotice } from '../frame/ScreenNotice.tsx';
import { ScreenShell } from '../frame/ScreenShell.tsx';
import { LoadFailure, SaveFailure, ScreenLoading } from '../frame/ScreenStatus.tsx';
import { pressesControl, useScreenKeys } from '../frame/screen-keys.ts';
import { useClassSession } from '../frame/use-class-session.ts';
import { msToNextSecond } from '../frame/use-now.ts';
import { useRunStatus } from '../frame/use-run-status.ts';
import { ChangeOverlay, useChangeOverlay } from './ChangeOverlay.tsx';
import { RunningPart } from './RunningPart.tsx';

/** Which part of the class runs, how long it has left, and what each group does. */
export default function TimerScreen() {
  const followed = useClassSession();
  const { club, classSession, sessions, bandRows, childNames } = followed;
  const storedRun = classSession?.timeline_run;
  // Recomputed only when the stored run or the children's names change, and not on each tick of
  // the clock; the names are needed to keep them out of projected texts.
  const run = useMemo(
    () => storedRun && projectedRun(storedRun, classReader(childNames)),
    [storedRun, childNames],
  );
  const running = useRunStatus(run, (_, now) => msToNextSecond(now), undefined, club?.config);
  const overlay = useChangeOverlay(running);
  // `!= null` covers both a missing run and a finished one, so Space does nothing once the class
  // is over.
  const isTimed = running?.status.current != null && !isEventDriven(running.run);
  const columns =
    running && classSession && club
      ? seatColumns(
          running.status,
          classSession,
          queueCapacity(club.config),
          classNamesForGroup(bandRows),
        )
      : [];

  async function start() {
    // For as many adults as on every other page: the run keeps that number.
    const staffMode = await loadStaffMode(sessions);
    // Works on the session handed in by `change`, not on the one last rendered. A plan already
    // stored there wins; a ready-made one is built only if there is none. The staff mode is
    // awaited beforehand because this callback is synchronous.
    await followed.change((stored, actor) => {
      const facts = { config: actor.config, sessions };
      const ready = stored.club_plan ? null : readyMadePlan(facts, stored, staffMode);
      return withClassStarted(stored, actor, ready);
    });
  }

  function startOrPause() {
    // A press during a save is dropped, since it would be judged by the status from before that
    // save.
    if (followed.isSaving) return;
    if (!running) return void start();
    // Where the adults move the class on there is no clock to stop, so the press is ignored.
    if (!isTimed) return;
    const action = running.status.status === 'RUNNING' ? 'PAUSE' : 'RESUME';
    void followed.change((stored, actor) => withTimelineAction(stored, action, actor));
  }

  useScreenKeys(event => {
    // A focused button already answers Space with a click of its own; handling the key here too
    // would act twice.
    if (event.key !== ' ' || pressesControl(event)) return;
    // Comes before the check for repeats, so that a held Space does not scroll the page either.
    // The repeats themselves are ignored, or holding the key would pause and resume in turn.
    event.preventDefault();
    if (!event.repeat) startOrPause();
  });

  // The order of the checks counts: a failed or unfinished load also leaves no session, and would
  // otherwise be shown as "No class today".
  function body() {
    if (!club) return <ScreenNotice title="No class yet" />;
    if (followed.loadFailure !== null) {
      return <LoadFailure message={followed.loadFailure} onRetry={followed.reload} />;
    }
    if (!followed.isLoaded) return <ScreenLoading />;
    if (!classSession) {
      return (
        <ScreenNotice title="No class today">
          <p>Open the big screen from Teach › Schedule Builder.</p>
        </ScreenNotice>
      );
    }
    if (!running) {
      return (
        <ScreenNotice title="Class starts soon" mood="ACTION_CUE">
          <button
            type="button"
            class={look.button}
            disabled={followed.isSaving}
            data-testid="screen-start"
            onClick={startOrPause}
          >
            Start the class <KeyCap>Space</KeyCap>
          </button>
        </ScreenNotice>
      );
    }
    const { status } = running;
    // No current part in an existing run means that the last one has ended.
    if (!status.current) {
      const title = 'The class is over. Thank you!';
      return <ScreenNotice title={title} mood="CELEBRATE" testid="screen-finished" />;
    }
    return <RunningPart {...{ status, columns, bandRows, isTimed }} part={status.current} />;
  }

  // Keeps the same session on the way out and in the timer link; without one, the exit leads to
  // the list of sessions.
  const query = classSession ? { session: classSession.class_session_id } : undefined;
  return (
    <ScreenShell
      screen="timer"
      tag="Class timer"
      exit={query ? href('/class', query) : href('/sessions')}
      links={{ timer: query }}
    >
      {body()}
      <SaveFailure message={followed.failure} />
      {overlay && <ChangeOverlay kind={overlay} columns={columns} bandRows={bandRows} />}
    </ScreenShell>
  );
}
