/*
 * Leads a child through the steps of one gate, with a Listen button, a preview of the next step,
 * and Next and Back. `stepIndex` drives it all: it picks the step to draw, the one to preview and
 * the two that `useListening` is given. Past the last step the index stays and `onDone` is called,
 * once. Neither the index nor `isFinished` is reset when `gate` changes, so each gate needs a
 * newly mounted card.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { Mascot } from '../../media/mascots/Mascot.tsx';
import type { HomeGate } from '../../rules/home/home-session.ts';
import type { HomeStep } from '../../rules/home/home-step.ts';
import { nextLabel, previewText } from '../../rules/home/play/step-texts.ts';
import type { DezPose } from '../../rules/media/mascots/mascot-def.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import styles from './GateCard.module.css';
import { StepView } from './StepView.tsx';
import { useListening } from './use-listening.ts';

interface GateCardProps {
  /** Has at least one step. */
  gate: HomeGate;
  /** What the next gate begins with. */
  following: HomeStep | undefined;
  /** Null unless this is the last gate. */
  finishLabel: string | null;
  /** What stands above the card and pushes it down as it appears. */
  notice: string | null;
  onDone: () => void;
}

/**
 * Step kinds not listed get no pose, and while something plays the pose gives way to the speaking
 * state.
 */
const POSES: Partial<Record<HomeStep['kind'], DezPose>> = {
  SOUND: 'listen_ear',
  QUESTION: 'think_chin',
};

export function GateCard({ gate, following, finishLabel, notice, onDone }: GateCardProps) {
  const stepIndex = useSignal(0);
  // Keeps a second tap on the last step from reporting the gate twice, and disables Next until the
  // card is replaced.
  const isFinished = useSignal(false);
  const index = stepIndex.value;
  // The `!` holds because a gate has at least one step and `next` and `back` keep the index within
  // them.
  const step = gate.steps[index]!;
  const nextStep = gate.steps[index + 1];
  // On the last step the first step of the next gate stands in, so its sound can be fetched ahead
  // as well.
  const { silence, played, listen } = useListening(step, nextStep ?? following);
  // Taken from this gate alone: the last step shows no preview, even when another gate follows.
  const preview = previewText(nextStep);
  const card = useRef<HTMLElement>(null);
  // Under the install hint or a notice, or on a long page, the last words would lie behind the buttons.
  useLayoutEffect(() => {
    // Lines up the card's lower edge, where the buttons are, with the bottom of the view.
    card.current?.scrollIntoView({ block: 'end' });
  }, [index, notice]);

  function next(): void {
    // With three steps the index goes 0, 1, 2; the next tap finds 2 < 2 false and finishes the
    // gate.
    if (stepIndex.value < gate.steps.length - 1) stepIndex.value += 1;
    else if (!isFinished.value) {
      isFinished.value = true;
      onDone();
    }
  }

  function back(): void {
    // Stops at the first step. Going back from a finished gate still works, but Next stays
    // disabled.
    stepIndex.value = Math.max(0, stepIndex.value - 1);
  }

  return (
    <section ref={card} class={styles.card} data-testid="home-gate">
      <div class={styles.head}>
        <h2>{gate.title ? `${gate.label} · ${gate.title}` : gate.label}</h2>
        <p class={styles.count}>
          about {gate.minutes} min · {index + 1} of {gate.steps.length}
        </p>
      </div>
      <div class={styles.prompt}>
        <Mascot
          id="MASCOT_DEZ"
          state={played ? 'SPEAK' : 'IDLE'}
          pose={played ? undefined : POSES[step.kind]}
          size={52}
        />
        <p>{gate.prompt}</p>
      </div>
      <div class={styles.step} data-testid="home-step" data-kind={step.kind} aria-live="polite">
        <StepView step={step} />
      </div>
      {preview && (
        <p class={styles.preview} data-testid="home-next-preview">
          {preview}
        </p>
      )}
      <div class={styles.actions}>
        <Button
          variant="primary"
          icon="sound"
          class={styles.listen}
          disabled={silence !== null}
          title={silence ?? undefined}
          data-testid="home-listen"
          data-played={played ?? undefined}
          onClick={listen}
        >
          Listen
        </Button>
        <p class={styles.note}>
          {silence && <span class={styles.late}>{silence}: read it together.</span>}
          {played === 'PLACEHOLDER' && (
            <span data-testid="home-placeholder">Practice tone. The real voice is coming.</span>
          )}
        </p>
        <Button
          variant="sun"
          class={styles.next}
          disabled={isFinished.value}
          data-testid="home-next"
          onClick={next}
        >
          {nextLabel(gate, index, finishLabel)}
        </Button>
        {index > 0 && (
          <Button variant="quiet" class={styles.back} data-testid="home-back" onClick={back}>
            ← Back
          </Button>
        )}
      </div>
    </section>
  );
}
