/*
 * Decides what fills the lesson screen. Without a lesson `NoLesson` says why; otherwise a dark
 * screen comes first, then an eye rest, then the current step, with a class call laid over it if
 * one is on. The views keep no lesson state here: what they want changed goes out as a command
 * through `send` and comes back in `shown`.
 */
import { DarkCover } from '../frame/DarkCover.tsx';
import look from '../frame/look.module.css';
import { ScreenNotice } from '../frame/ScreenNotice.tsx';
import { LoadFailure, SaveFailure, ScreenLoading } from '../frame/ScreenStatus.tsx';
import type { FollowedSession } from '../frame/use-class-session.ts';
import { StepView } from './later-parts.tsx';
import { EyeRestView } from './routines/EyeRestView.tsx';
import { RitualOverlay } from './routines/RitualOverlay.tsx';
import { MouthTheatre } from './steps/MouthTheatre.tsx';
import type { SendCommand, ShownLesson } from './use-lesson.ts';

interface LessonBodyProps {
  followed: FollowedSession;
  shown: ShownLesson | null;
  send: SendCommand;
}

export function LessonBody({ followed, shown, send }: LessonBodyProps) {
  if (!shown) return <NoLesson followed={followed} />;
  const { state, step } = shown;
  const wake = () => send({ type: 'WAKE' });
  // Asked before the eye rest, so a screen that is darkened during a rest stays dark.
  if (state.dark) return <DarkCover testid="lesson-dark" onWake={wake} />;
  if (state.eye_rest) {
    const end = () => send({ type: 'EYE_REST', on: false });
    return <EyeRestView rest={state.eye_rest} onDone={end} onWake={wake} />;
  }
  // Under an overlay the step stays mounted but inert: it keeps its place, while clicks and focus
  // can't reach it.
  return (
    <>
      <div
        class={look.page}
        inert={state.overlay !== null}
        data-testid="lesson"
        data-scene={state.scene}
        data-step={state.step}
        data-step-kind={step.kind}
        data-follow={String(state.follow)}
      >
        {step.kind === 'MOUTH' ? (
          <MouthTheatre say={step.say} tip={step.tip} />
        ) : (
          <StepView
            shown={shown}
            step={step}
            bandRows={followed.bandRows}
            childNames={followed.childNames}
            send={send}
          />
        )}
      </div>
      <SaveFailure message={followed.failure} />
      {state.overlay && (
        <RitualOverlay
          key={state.overlay}
          overlay={state.overlay}
          onNext={() => send({ type: 'RITUAL' })}
        />
      )}
    </>
  );
}

function NoLesson({ followed }: { followed: FollowedSession }) {
  const { club, loadFailure, isLoaded, isNamed, classSession, reload } = followed;
  if (!club) return <ScreenNotice title="No class yet" />;
  if (loadFailure !== null) return <LoadFailure message={loadFailure} onRetry={reload} />;
  // The notice below is left for one case: the records are there and the address names a session
  // that is not among them. With a session, or without a name, the lesson is still on its way.
  if (!isLoaded || !isNamed || classSession) return <ScreenLoading />;
  return (
    <ScreenNotice title="No class today">
      <p>Open the big screen from the page “Run the session”.</p>
    </ScreenNotice>
  );
}
