/*
 * Shows the part that the rules have reached, or the check once the machine's state belongs to no
 * part. Marks go through `typing.mark` and replace the progress in place, while finishing a part
 * or entering another goes through `typing.step`, which can refuse with a sentence. Going back
 * undoes one step and leaves that part's input in `typing.prefill` for the next draw. The page
 * redraws on the state and the length of the history, and everything else is read from the
 * progress when needed.
 */
import { type Signal, useComputed } from '@preact/signals';
import { nowIso } from '../../../../base/dates.ts';
import {
  applyPaperEvent,
  enterOffRoute,
  finishPaperPart,
  undoPaperStep,
} from '../../../../rules/assessment/paper/paper-progress.ts';
import { buildPaperRecord } from '../../../../rules/assessment/paper/paper-record.ts';
import {
  PAPER_PART_LABELS,
  paperPartOf,
  paperPartTitle,
  partsReached,
} from '../../../../rules/assessment/paper/sheet-parts.ts';
import type { PlacementBundle } from '../../../../rules/assessment/placement/placement-bundle.ts';
import { assessmentSummary } from '../../../../rules/club/children/assessment-summary.ts';
import { Button } from '../../../../ui/buttons/Button.tsx';
import { TermList } from '../../../../ui/layout/TermList.tsx';
import { useOfRun } from '../../parts/part-view.ts';
import { CheckAndSave, type WrittenLevel } from '../CheckAndSave.tsx';
import type { PaperChild } from '../open-paper.ts';
import { PartsEntered } from '../PartsEntered.tsx';
import { PaperPart } from '../parts/PaperPart.tsx';
import { RouteChoice } from '../RouteChoice.tsx';
import { paperRecordInput } from '../record-input.ts';
import { StepPanel } from '../StepPanel.tsx';
import type { PlacementTyping } from '../sheet-typing.ts';
import type { PaperTop } from '../TopOfPaper.tsx';

interface PlacementSheetPartsProps {
  bundle: PlacementBundle;
  paper: PaperChild;
  top: PaperTop;
  writtenLevel: Signal<WrittenLevel>;
  typing: PlacementTyping;
  /** Back to the top of the paper. */
  onTop: () => void;
}

/** Part after part in the order that the rules give, then the check. */
export function PlacementSheetParts(props: PlacementSheetPartsProps) {
  const { bundle, paper, top, writtenLevel, typing, onTop } = props;
  const { progress } = typing;
  // Marks change neither of them: a tap leaves the page as it is drawn.
  const state = useOfRun(progress, ({ machine }) => machine.state);
  // The length of the history serves twice: it makes each panel's key distinct, and 0 means that
  // the first part is showing, where back leads to the top of the paper.
  const steps = useOfRun(progress, ({ history }) => history.length);
  const machine = useComputed(() => progress.value.machine);
  const part = paperPartOf({ state });
  const back = () => {
    // `typing.back` gives false when there is no step to undo. The parent then drops the typing,
    // and with it the marks of the first part.
    if (!typing.back(undoPaperStep)) onTop();
  };

  if (!part) {
    // Runs when called, not when drawn, so it peeks at the progress of that moment without
    // subscribing to it. It gives null when nobody is signed in, because `paperRecordInput` does.
    const build = (now: string) => {
      // The form comes from the machine that the marks were made against, not from the choice at
      // the top of the sheet.
      const { form_id } = progress.peek().machine;
      const input = paperRecordInput(paper, { ...top, form_id }, typing, now);
      return input && buildPaperRecord({ ...input, bundle, progress: progress.peek() });
    };
    return (
      <StepPanel key="check">
        <CheckAndSave
          build={build}
          writtenLevel={writtenLevel}
          jumps={progress.peek().overrides.length}
          onBack={back}
          preview={record => (
            <>
              <p class="muted">
                The rules end here. Anything filled in after this on the paper is not used.
              </p>
              <TermList
                data-testid="paper-preview"
                terms={assessmentSummary(record).map(({ label, value }) => [label, value])}
              />
            </>
          )}
        />
      </StepPanel>
    );
  }
  // The last part reached is the current one and is named separately, so it is cut off: with three
  // parts reached, the first two are listed as done.
  const done = partsReached(machine.peek()).slice(0, -1).map(paperPartTitle);
  // The key joins state and step count, so each step mounts a fresh panel that takes
  // `typing.prefill` as its starting input. `prefill` is a plain field and draws nothing by
  // itself; `SheetTyping` therefore sets it before the progress signal that causes the draw. A
  // mark changes neither half of the key, so what is being typed stays mounted.
  return (
    <StepPanel key={`${state} ${steps}`}>
      <PartsEntered label="Parts entered" done={done} current={paperPartTitle(part)} />
      <h2 data-testid="paper-part" data-part={part}>
        {paperPartTitle(part)}
      </h2>
      <RouteChoice
        machine={machine}
        kind="part"
        titleOf={paperPartTitle}
        labelOf={key => PAPER_PART_LABELS[key]}
        onEnter={key => typing.step(enterOffRoute(progress.peek(), key, nowIso()))}
        onBack={steps > 0 ? back : undefined}
      />
      <PaperPart
        bundle={bundle}
        machine={machine}
        part={part}
        initial={typing.prefill}
        dispatch={event => typing.mark(now => applyPaperEvent(bundle, now, event))}
        onFinish={input => typing.step(finishPaperPart(bundle, progress.peek(), input, nowIso()))}
      />
      <p>
        <Button onClick={back}>
          {steps > 0 ? '← Back to the part before' : '← Back to the top of the paper'}
        </Button>
      </p>
    </StepPanel>
  );
}
