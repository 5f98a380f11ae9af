/*
 * Draws the window that the class sees and decides what lies over it. The signals of `stage` are
 * the shared state: a key reaches `pressStageKey`, which writes them, and the render reads them to
 * put up the quiet cover, the dark cover or the question about leaving. The lesson content stays
 * mounted beneath and learns of both covers through the `UnderCover` context.
 */
import type { ComponentChildren } from 'preact';
import { Button } from '../../ui/buttons/Button.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { DarkCover } from '../frame/DarkCover.tsx';
import { ExitButton } from '../frame/ExitButton.tsx';
import { MoveToProjector } from '../frame/MoveToProjector.tsx';
import { blurAfterClick, useScreenKeys } from '../frame/screen-keys.ts';
import { useProjection } from '../frame/use-projection.ts';
import { GhostControls, type GhostControlsProps } from './GhostControls.tsx';
import styles from './LiveStage.module.css';
import type { StageActions } from './stage-control.ts';
import { pressStageKey } from './stage-keys.ts';
import { UnderCover } from './under-cover.ts';

/**
 * One props object serves the frame, `GhostControls` and, as the `StageActions`, the key handler.
 */
interface LiveStageProps extends StageActions, GhostControlsProps {
  /** Where "Go to the Studio" leads. */
  exitTo: string;
  /**
   * While true, no key steps, covers or uncovers anything; the buttons still work.
   */
  keysOff?: boolean;
  /**
   * `at` counts from zero. Without `dots`, or with a total of 0, no row is drawn.
   */
  dots?: { total: number; at: number };
  screen?: string;
  children: ComponentChildren;
}

/** Nobody touches the laptop while a phone steers a whole morning. */
const IDLE_LOCK_MS = 12_600_000;

/** The projected frame of a club session: one slot, faint controls, and the keys of the whole window. */
export function LiveStage(props: LiveStageProps) {
  const { stage, exitTo, keysOff = false, dots, screen = 'club', children } = props;
  // The limit comes to three and a half hours.
  useProjection(IDLE_LOCK_MS);
  useScreenKeys(
    event => {
      // The browser has a use of its own for these two keys.
      if (event.key === 'Escape' && event.shiftKey) event.preventDefault();
      // The Shift+Escape line above runs even with `keysOff`.
      if (!keysOff) pressStageKey(event, stage, props);
    },
    { first: true },
  );
  // Clears both covers in one batch. A key on the dark screen clears only `black`, so a quiet
  // cover set beneath it would remain.
  const uncover = () => stage.cover(false, false);
  // Must run on each way out of the question, the link to the Studio included: while `isAsking` is
  // true, `remoteReady` turns a phone's commands down.
  const stay = () => {
    stage.isAsking.value = false;
  };

  // Reading the signals here subscribes the component, so a change made by a key or a phone draws
  // it again. The click handler sits in the capture phase and so runs before those of the buttons
  // inside.
  return (
    <div
      class={styles.screen}
      data-testid="screen"
      data-screen={screen}
      data-quiet={stage.quiet.value ? 'on' : 'off'}
      data-black={stage.black.value ? 'on' : 'off'}
      onClickCapture={blurAfterClick}
    >
      <div class={styles.stage} data-testid="live-stage">
        {dots && dots.total > 0 && <StepDots {...dots} />}
        <div class={styles.body} data-testid="live-body">
          <UnderCover value={stage.quiet.value || stage.black.value}>{children}</UnderCover>
        </div>
        <GhostControls {...props} />
      </div>
      <MoveToProjector atFoot />
      {stage.quiet.value && (
        <button
          type="button"
          class={styles.quiet}
          data-testid="live-quiet"
          aria-label="Eyes on teacher. Press B to go back."
          onClick={uncover}
        >
          <Eyes />
          Eyes on teacher
        </button>
      )}
      {stage.black.value && <DarkCover onWake={uncover} />}
      {stage.isAsking.value && (
        <Dialog
          role="alertdialog"
          class={styles.question}
          title="Go back to the Studio?"
          data-testid="live-exit"
          onClose={stay}
          actions={
            <>
              <Button variant="primary" autofocus data-testid="live-exit-stay" onClick={stay}>
                Stay in class
              </Button>
              <ExitButton href={exitTo} data-testid="live-exit-go" onClick={stay}>
                Go to the Studio
              </ExitButton>
            </>
          }
        >
          <p>
            The Studio shows the roster and check-in notes. Turn the projector away or blank it
            first (Shift+B). The class stays on the same block.
          </p>
        </Dialog>
      )}
    </div>
  );
}

/**
 * With a total of 5 and `at` 2, dots 0 and 1 are done, dot 2 is now, and 3 and 4 are next.
 */
function StepDots({ total, at }: { total: number; at: number }) {
  return (
    <div class={styles.top} data-testid="shell-top">
      <ol data-testid="live-dots" data-total={total} data-at={at} aria-hidden="true">
        {Array.from({ length: total }, (_, index) => (
          <li
            key={index}
            data-testid="live-dot"
            data-state={index === at ? 'now' : index < at ? 'done' : 'next'}
          />
        ))}
      </ol>
    </div>
  );
}

/**
 * The centres 62 and 158 lie 48 to each side of 110, the middle of the 220 wide box. Each eye is
 * drawn around its own zero point, so moving one means changing only its x.
 */
function Eyes() {
  return (
    <svg viewBox="0 0 220 130" aria-hidden="true">
      {[62, 158].map(x => (
        <g key={x} transform={`translate(${x} 76)`}>
          <path
            d="M-34 -58 Q0 -76 34 -58"
            fill="none"
            stroke="var(--sun)"
            stroke-width={8}
            stroke-linecap="round"
          />
          <g class={styles.eye}>
            <ellipse rx={42} ry={48} fill="var(--card)" />
            <circle cy={4} r={25} fill="var(--careful-ink)" />
            <circle cy={4} r={14} fill="var(--ink)" />
            <circle cx={9} cy={-6} r={7} fill="var(--card)" />
          </g>
        </g>
      ))}
    </svg>
  );
}
