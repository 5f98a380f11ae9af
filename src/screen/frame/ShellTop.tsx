/*
 * Draws the upper bar: the tag and story stage, the progress dots, and the timer with its buttons.
 * The timer's text is worked out anew from the timer and the present time at each render, and a
 * tick merely causes that render. Missed ticks therefore cost no accuracy.
 */
import { SHELL_PHASE_NAMES, STORY_STAGE_NAMES } from '../../rules/course/lesson/screen-calls.ts';
import {
  clockText,
  isTimerLow,
  remainingNow,
  type ShellTimer,
} from '../../rules/screen/shell-timer.ts';
import type { StoryStage } from '../../rules/stories/reading/story-stages.ts';
import { Icon } from '../../ui/Icon.tsx';
import { EyeIcon } from './EyeIcon.tsx';
import styles from './ScreenShell.module.css';
import { msToNextSecond, useNow } from './use-now.ts';
import { usePageVisible } from './use-page-visible.ts';

export interface ShellTopProps {
  tag?: string | null;
  /** The stage of a story. */
  pvr?: StoryStage | null;
  /**
   * Without it the stage still shows, but its button is disabled; `ontimer` works the same way.
   */
  onpvr?: () => void;
  /** The current dot; 4 shows all as done. */
  phase?: number | null;
  timer?: ShellTimer | null;
  ontimer?: () => void;
  /**
   * Without it there is no +1 button.
   */
  onextend?: () => void;
  /** The class has looked at the screen for long. */
  nudge?: boolean;
}

/**
 * There is no label for `FINISHED`, because `TimerButtons` returns before it looks one up.
 */
const TIMER_LABELS = {
  NOT_STARTED: 'Start the class timer (P)',
  RUNNING: 'Time left in this part. Pause (P)',
  PAUSED: 'Paused. Carry on (P)',
};

export function ShellTop(props: ShellTopProps) {
  const { tag, pvr, onpvr, phase = null } = props;
  // The dots are tested against null below, since phase 0 is the first dot and must show.
  return (
    <header class={styles.top} data-testid="shell-top">
      <div class={styles.start}>
        {tag && (
          <span class={styles.tag} data-testid="shell-tag">
            {tag}
          </span>
        )}
        {pvr && (
          <button
            type="button"
            class={styles.stage}
            disabled={!onpvr}
            data-testid="shell-pvr"
            data-pvr={pvr}
            onClick={onpvr}
          >
            {STORY_STAGE_NAMES[pvr]}
          </button>
        )}
      </div>
      <div>{phase !== null && <PhaseDots phase={phase} />}</div>
      <div class={styles.end}>
        <TimerButtons {...props} />
      </div>
    </header>
  );
}

/**
 * At phase 2 the dots 0 and 1 are done, 2 is now and the later ones are next. A phase past the
 * last dot leaves none as the current step.
 */
function PhaseDots({ phase }: { phase: number }) {
  return (
    <ol
      class={styles.phases}
      aria-label="Lesson progress"
      data-testid="shell-phases"
      data-phase={phase}
    >
      {Object.values(SHELL_PHASE_NAMES).map((name, index) => (
        <li
          key={name}
          title={name}
          aria-label={name}
          aria-current={index === phase ? 'step' : undefined}
          data-state={index === phase ? 'now' : index < phase ? 'done' : 'next'}
        />
      ))}
    </ol>
  );
}

function TimerButtons({ timer, ontimer, onextend, nudge }: ShellTopProps) {
  // `usePageVisible` stands first: after the `&&` it would be skipped whenever the timer does not
  // run, and hooks must run in the same order at each render.
  const isTicking = usePageVisible() && timer?.status === 'RUNNING';
  // Ticks are asked for only while the page is visible and the timer runs.
  const now = useNow(at => (isTicking ? msToNextSecond(at) : null));
  // Stays below the hooks, so that they also run when there is nothing to draw.
  if (!timer || timer.status === 'FINISHED') return null;
  // A timer that is paused counts as started: it keeps its time and the +1.
  const hasStarted = timer.status !== 'NOT_STARTED';
  return (
    <>
      <button
        type="button"
        class={styles.timer}
        disabled={!ontimer}
        aria-label={TIMER_LABELS[timer.status]}
        data-testid="shell-timer"
        data-status={timer.status}
        data-low={isTimerLow(timer, now) ? 'on' : undefined}
        data-nudge={nudge ? 'on' : undefined}
        onClick={ontimer}
      >
        <Icon name={timer.status === 'RUNNING' ? 'clock' : 'play'} />
        {hasStarted ? (
          <span data-testid="shell-remaining">{clockText(remainingNow(timer, now))}</span>
        ) : (
          'Start'
        )}
        {nudge && <EyeIcon testid="shell-nudge" />}
      </button>
      {onextend && hasStarted && (
        <button
          type="button"
          class={styles.control}
          aria-label="Add 1 minute (Shift+P)"
          data-testid="shell-extend"
          onClick={onextend}
        >
          +1
        </button>
      )}
    </>
  );
}
