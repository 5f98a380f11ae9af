/*
 * Fits the placement views into a big assessment. They are given the gate's own bundle and
 * machine, and their events travel back wrapped as GATE events. A step without a view leaves just
 * the line of text.
 */
import { useComputed } from '@preact/signals';
import type { PlacementEvent } from '../../../rules/assessment/placement/placement-run.ts';
import type { PlacementStep } from '../../../rules/model/club-constants.ts';
import { LetterSoundsView } from '../parts/LetterSoundsView.tsx';
import { ParagraphView } from '../parts/ParagraphView.tsx';
import type { PartViewProps } from '../parts/part-view.ts';
import { StoryTimerView } from '../parts/StoryTimerView.tsx';
import { WordsView } from '../parts/WordsView.tsx';
import type { PanelProps } from './panel-props.ts';

/** The short placement that opens a big assessment. */
export function GatePart({ run, progress, step }: PanelProps & { step: PlacementStep }) {
  // A config that leaves `hesitation_bar` unset gives `beat` true; an explicit false turns it off.
  const part: PartViewProps = {
    bundle: progress.content.value.gate,
    machine: useComputed(() => progress.machine.value.gate),
    // The big run applies the wrapped event, and `machine` above then follows the gate inside the
    // new state.
    dispatch: (event: PlacementEvent) => run.dispatch({ type: 'GATE', event }),
    beat: run.start.context.config.hesitation_bar ?? true,
  };
  return (
    <>
      <p class="muted small">Placement first: the usual steps, then the timed ones.</p>
      {step === 'S1' && <ParagraphView {...part} />}
      {step === 'S2A' && <StoryTimerView {...part} rightWrongOnly />}
      {(step === 'S3A' || step === 'S3B') && <WordsView {...part} />}
      {step === 'S4' && <LetterSoundsView {...part} />}
    </>
  );
}
