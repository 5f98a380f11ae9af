/*
 * Picks the panel for the phase that the run is in. Panels read the content and the machine and
 * send their events through `run.dispatch`; a new phase then comes back in as a prop and brings
 * the next panel. Times of events are taken here, at the moment of the tap, and travel inside the
 * event.
 */
import { useComputed } from '@preact/signals';
import { nowIso } from '../../../base/dates.ts';
import { cycleNoOf } from '../../../rules/assessment/big/assessment-windows.ts';
import { l1FlagsToShow } from '../../../rules/assessment/big/l1-habits.ts';
import type { WavePhase } from '../../../rules/assessment/big/wave-state.ts';
import type { PlacementStep } from '../../../rules/model/club-constants.ts';
import { publicNameOf } from '../../../rules/model/public-name.ts';
import { roundLabels } from '../round-labels.ts';
import { GatePart } from './GatePart.tsx';
import { PassageSkipped } from './PassageSkipped.tsx';
import type { PanelProps } from './panel-props.ts';
import { TimedPartView } from './TimedPartView.tsx';
import { WaveIntroPanel } from './WaveIntroPanel.tsx';
import { WaveQuestions } from './WaveQuestions.tsx';
import { WaveResultPanel } from './WaveResultPanel.tsx';
import { WaveStartPanel } from './WaveStartPanel.tsx';
import { WaveWrapUpPanel } from './WaveWrapUpPanel.tsx';

interface PanelOfRunProps extends PanelProps {
  phase: WavePhase;
  /**
   * Used by the GATE panel alone, though it is handed in for every phase.
   */
  gateStep: PlacementStep;
}

export function PanelOfRun({ run, progress, phase, gateStep }: PanelOfRunProps) {
  const { machine, content } = progress;
  const { dispatch, start } = run;
  switch (phase) {
    case 'ASSENT':
      return <StartOfRun run={run} progress={progress} />;
    case 'INTRO':
      return (
        <WaveIntroPanel
          script={start.forms.intro_script}
          onReady={() => dispatch({ type: 'INTRO_DONE', at: nowIso() })}
        />
      );
    case 'GATE':
      return <GatePart run={run} progress={progress} step={gateStep} />;
    case 'COMPREHENSION':
      return <WaveQuestions run={run} progress={progress} />;
    // The three timed parts share one view, and the phase itself serves as the part's name. The
    // notice about the skipped passage stands below each of them, so the adult can unlock the
    // passage before the run gets there.
    case 'LETTER':
    case 'NONWORD':
    case 'ORF':
      return (
        <TimedPartView content={content.value} machine={machine} part={phase} dispatch={dispatch}>
          <PassageSkipped run={run} progress={progress} />
        </TimedPartView>
      );
    case 'WRAP_UP':
      return <EndOfReading run={run} progress={progress} />;
    // A phase without a panel draws nothing.
    default:
      return null;
  }
}

/**
 * A refusal takes the same way as a consent: the ASSENT event carries `granted`, and the rules
 * behind `dispatch` decide what follows.
 */
function StartOfRun({ run, progress }: PanelProps) {
  const { config } = run.start.context;
  const { wave, form_id } = progress.machine.value;
  return (
    <WaveStartPanel
      bundle={run.start.bundle}
      childId={run.child.value.student_id}
      childName={publicNameOf(run.child.value)}
      board={run.boardBack}
      wave={wave}
      form={form_id}
      roundLabels={roundLabels(config, cycleNoOf(config, run.record.value))}
      isDraft={progress.content.value.form.needs_review}
      onPick={run.choose}
      onAnswer={granted => run.dispatch({ type: 'ASSENT', granted, at: nowIso() })}
    />
  );
}

function EndOfReading({ run, progress }: PanelProps) {
  const { machine, content } = progress;
  const { dispatch, start } = run;
  // Peeked, so the panel receives flags and note as starting values and is not drawn again for
  // each change that it sends itself. Flags and note go out in one dispatch. The preview
  // subscribes on its own, through a computed. A run without `orf` counts as not skipped, so there
  // is nothing to unlock.
  const atFirst = machine.peek();
  return (
    <WaveWrapUpPanel
      script={start.forms.praise_script}
      flags={l1FlagsToShow(content.value, atFirst)}
      note={atFirst.note}
      canUnlock={atFirst.orf?.skipped_by_rule ?? false}
      preview={<Preview run={run} progress={progress} />}
      onUnlock={() => dispatch({ type: 'UNLOCK_ORF' })}
      onChange={(flags, note) =>
        dispatch({ type: 'SET_L1_FLAGS', flags }, { type: 'SET_NOTE', note })
      }
      onSave={() => dispatch({ type: 'FINISH' })}
    />
  );
}

/** The result as it would be saved now. */
function Preview({ run, progress }: PanelProps) {
  const record = useComputed(run.preview).value;
  // Without a wave result there is nothing to preview, and the wrap-up panel stands without one.
  if (!record.wave) return null;
  return (
    <WaveResultPanel
      record={record}
      wave={record.wave}
      child={run.child.value}
      isDraft={progress.content.value.form.needs_review}
    />
  );
}
