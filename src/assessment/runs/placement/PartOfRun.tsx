/*
 * Chooses the view for the open step of a run. The reading views share one set of props: they take
 * the state from the machine signal and send events back through the run's dispatch. The opening
 * step instead gets the child, the forms and the board, and turns the adult's answer into an
 * ASSENT event.
 */
import type { ReadonlySignal } from '@preact/signals';
import { nowIso } from '../../../base/dates.ts';
import { isPlacementForm } from '../../../rules/assessment/placement/placement-result.ts';
import type { PlacementRunState } from '../../../rules/assessment/placement/placement-state.ts';
import type { PlacementStep } from '../../../rules/model/club-constants.ts';
import { publicNameOf } from '../../../rules/model/public-name.ts';
import { FormAssentView } from '../parts/FormAssentView.tsx';
import { LetterSoundsView } from '../parts/LetterSoundsView.tsx';
import { ParagraphView } from '../parts/ParagraphView.tsx';
import { PlacementQuestionsView } from '../parts/PlacementQuestionsView.tsx';
import { StoryTimerView } from '../parts/StoryTimerView.tsx';
import { WordsView } from '../parts/WordsView.tsx';
import type { PlacementRun } from './placement-run.ts';

interface PartOfRunProps {
  run: PlacementRun;
  step: PlacementStep;
  /**
   * Handed on unread: no value is taken from it here, so a tap that changes the run doesn't draw
   * this component again.
   */
  machine: ReadonlySignal<PlacementRunState>;
}

export function PartOfRun({ run, step, machine }: PartOfRunProps) {
  const { bundle, context } = run.start;
  // Clubs from before this setting have none.
  const beat = context.config.hesitation_bar !== false;
  const part = { bundle, machine, dispatch: run.dispatch, beat };
  switch (step) {
    case 'S0':
      return <Start run={run} />;
    case 'S1':
      return <ParagraphView {...part} />;
    case 'S2A':
      return <StoryTimerView {...part} />;
    case 'S2B':
      return <PlacementQuestionsView {...part} />;
    // Both steps share a view that isn't told which one is open; it has to learn that from
    // machine.
    case 'S3A':
    case 'S3B':
      return <WordsView {...part} />;
    case 'S4':
      return <LetterSoundsView {...part} />;
    default:
      return null;
  }
}

function Start({ run }: { run: PlacementRun }) {
  const { bundle, autoForm, deviceForm } = run.start;
  const { student_id, last_form_used, last_assessed_at } = run.child.value;
  const name = publicNameOf(run.child.value);
  // May be something other than a placement form; the view then starts from autoForm.
  const { form_id } = run.record.value;
  return (
    <FormAssentView
      bundle={bundle}
      childId={student_id}
      childName={name}
      board={run.boardBack}
      autoForm={autoForm}
      form={isPlacementForm(form_id) ? form_id : autoForm}
      lastForm={last_form_used}
      wasAssessed={Boolean(last_assessed_at)}
      deviceForm={deviceForm}
      onChangeForm={run.changeForm}
      onAnswer={granted => run.dispatch({ type: 'ASSENT', granted, at: nowIso() })}
    />
  );
}
