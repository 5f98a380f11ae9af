/*
 * Joins the class session to the lesson and draws both inside the shared screen frame. The
 * followed session gives the timeline run; the run's position goes into the lesson hook, which
 * returns what is `shown` and one `dispatch`. Presses on the frame, the menu and the body come
 * back as commands through that `dispatch`, and the next render draws the result. Until `shown` is
 * there, the shell gets neither lesson controls nor a timer.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useLayoutEffect } from 'preact/hooks';
import { bookArtPicture } from '../../data/course/book-art.ts';
import { PairingPanel } from '../../devices/pairing/PairingPanel.tsx';
import { focusSounds } from '../../rules/course/games/class-games/game-content.ts';
import { EYE_REST_HINT } from '../../rules/course/games/class-games/game-cues.ts';
import { STEP_HINTS } from '../../rules/course/lesson/screen-calls.ts';
import { isClubTemplate } from '../../rules/course/plan/session-templates.ts';
import { phonemeOf } from '../../rules/course/words/phonemes.ts';
import { storyStageOf } from '../../rules/lessons/messages/lesson-terms.ts';
import { timelinePositionOf } from '../../rules/lessons/state/timeline-position.ts';
import { actionKindOf, phaseIndexOf, soundsLabel } from '../../rules/screen/lesson/lesson-frame.ts';
import { timerStatusOf } from '../../rules/screen/shell-timer.ts';
import { href, replaceRoute } from '../../shell/routing/router.ts';
import { FetchAhead } from '../frame/FetchAhead.tsx';
import { ScreenShell, type ScreenShellProps } from '../frame/ScreenShell.tsx';
import { SilentWindowNote } from '../frame/SilentWindowNote.tsx';
import { useClassSession } from '../frame/use-class-session.ts';
import { useRunStatus } from '../frame/use-run-status.ts';
import { LessonBody } from './LessonBody.tsx';
import { LessonMenu } from './LessonMenu.tsx';
import { LATER_PARTS, LessonPhoneLink, LessonPhoneRow, LessonPhoneState } from './later-parts.tsx';
import { type SendCommand, type ShownLesson, useLesson } from './use-lesson.ts';
import { CLOCK_MARGIN_MS, useScreenTime, useStationClock } from './use-lesson-clocks.ts';
import { useLessonKeys } from './use-lesson-keys.ts';
import { useRemoteControls } from './use-remote-controls.ts';

/**
 * The command that the single timer button sends in each status. `FINISHED` has no entry, so a
 * caller has to rule it out before the lookup.
 */
const TIMER_PRESS = { NOT_STARTED: 'START', RUNNING: 'PAUSE', PAUSED: 'RESUME' } as const;

/** Walks the class through the week's phonics lesson. */
export default function LessonScreen() {
  const followed = useClassSession();
  // Stays undefined while no class session is followed; the links, the exit and the pairing panel
  // below all depend on it.
  const sessionId = followed.classSession?.class_session_id;
  const run = followed.classSession?.timeline_run ?? null;
  // The callback gives milliseconds, to match the margin: 90 seconds left become 90000.
  const running = useRunStatus(run, status => status.remaining_sec * 1000, CLOCK_MARGIN_MS);
  const timer = timerStatusOf(sessionId !== undefined, run, running?.status ?? null);

  // Without a running status the lesson hook gets that empty value instead of a position.
  const lesson = useLesson(followed, running && timelinePositionOf(running.pacing, running.status));
  const { shown, dispatch } = lesson;
  const eyes = useScreenTime(shown?.state);
  useStationClock(shown?.state.stations, dispatch);
  const isPairing = useSignal(false);
  const openPairingPanel = () => (isPairing.value = true);
  // Reading the signal during render subscribes this component, so opening or closing the panel
  // renders again and hands the keys hook the new value.
  useLessonKeys(lesson, timer, isPairing.value);
  useRemoteControls(lesson, sessionId, eyes);

  const firstPicture = shown?.content.pack?.mini_story.panels[0]?.picture;
  // Keyed on the picture itself, so the many renders of a running timer do not ask for it again.
  useEffect(() => {
    // The story's pictures share a file: no key has to wait for them.
    if (firstPicture) void bookArtPicture(firstPicture);
  }, [firstPicture]);

  const isClubRun = isClubTemplate(run?.template);
  // A layout effect runs before the browser paints. Together with the `null` that `LessonBody`
  // gets for a club run, this keeps lesson content from showing up while the route changes.
  useLayoutEffect(() => {
    if (isClubRun) replaceRoute('/screen/club', { session: sessionId });
  }, [isClubRun, sessionId]);

  // Without a session there is no query, and the exit then leads to the list of sessions instead
  // of the class page.
  const query = sessionId === undefined ? undefined : { session: sessionId };
  const remaining_sec = running?.status.remaining_sec ?? 0;
  return (
    <ScreenShell
      screen="lesson"
      exit={query ? href('/class', query) : href('/sessions')}
      links={{ lesson: query, timer: query }}
      timer={shown && timer && { status: timer, remaining_sec, at_ms: running?.at_ms ?? 0 }}
      ontimer={() => {
        // A press on a finished timer sends nothing. The check also narrows `timer` to the keys of
        // `TIMER_PRESS`.
        if (timer && timer !== 'FINISHED')
          dispatch({ type: 'TIMELINE', action: TIMER_PRESS[timer] });
      }}
      onextend={() => dispatch({ type: 'TIMELINE', action: 'EXTEND_1' })}
      nudge={eyes?.nudge}
      rest={eyes?.remind ? EYE_REST_HINT : null}
      status={<LessonPhoneState onPair={openPairingPanel} />}
      menu={
        <>
          {shown && <LessonMenu shown={shown} bandRows={followed.bandRows} send={dispatch} />}
          <LessonPhoneRow onPair={openPairingPanel} />
        </>
      }
      {...(shown && frameOf(shown, dispatch))}
    >
      <LessonBody followed={followed} shown={isClubRun ? null : shown} send={dispatch} />
      {!shown?.state.dark && <SilentWindowNote besideDots />}
      <FetchAhead parts={LATER_PARTS} />
      <LessonPhoneLink lesson={lesson} eyes={eyes} />
      {isPairing.value && (
        <PairingPanel
          screen="lesson"
          sessionId={sessionId ?? null}
          onclose={() => (isPairing.value = false)}
        />
      )}
    </ScreenShell>
  );
}

/** Until there is a lesson the frame keeps focus mode and the dark screen to itself. */
function frameOf(shown: ShownLesson, send: SendCommand): Partial<ScreenShellProps> {
  // The result is spread last onto the shell, so a prop added here overrides one of the same name
  // set above it. In the tag, a sound id without a phoneme falls out through the empty array. An
  // eye rest darkens the frame even while `state.dark` is false.
  const { state, step, content } = shown;
  return {
    tag: soundsLabel(focusSounds(content.pack).flatMap(id => phonemeOf(id)?.grapheme ?? [])),
    pvr: storyStageOf(step.kind),
    onpvr: () => send({ type: 'PVR' }),
    phase: phaseIndexOf(state.scene),
    hint: STEP_HINTS[step.kind],
    action: actionKindOf(state.scene, step.kind, state.feedback),
    onprev: () => send({ type: 'STEP', delta: -1 }),
    onnext: () => send({ type: 'STEP', delta: 1 }),
    focus: state.focus,
    onfocus: () => send({ type: 'FOCUS' }),
    dark: state.dark || state.eye_rest !== null,
    ondark: () => send({ type: 'DARK' }),
  };
}
