/*
 * Shows the outcome of a big assessment that is no longer open. If the record holds a `wave`, its
 * result comes first and the placement is folded away below; otherwise the placement result stands
 * alone. Another child is offered only once there is a computed result and finishing is over.
 */
import { Fold } from '../../../ui/layout/Fold.tsx';
import { backLink } from '../back-link.ts';
import { WayBackBar } from '../parts/WayBackBar.tsx';
import { AnotherChild } from '../result/AnotherChild.tsx';
import { PlacementResultView } from '../result/PlacementResultView.tsx';
import { SavedLine } from '../SavedLine.tsx';
import type { BigRun } from './big-run.ts';
import { WaveResultPanel } from './WaveResultPanel.tsx';

/** What came out, for the adult, and the ways back. */
export function EndOfBigRun({ run }: { run: BigRun }) {
  const record = run.record.value;
  const { wave } = record;
  const child = run.child.value;
  const wayBack = <WayBackBar back={backLink(run)} child={child} />;
  const placement = <PlacementResultView run={run} />;
  return (
    <>
      {wave ? (
        <>
          <SavedLine
            run={run}
            saved="Saved. Nothing here goes on the big screen."
            data-testid="wave-saved"
          />
          <WaveResultPanel
            record={record}
            wave={wave}
            child={child}
            isDraft={isDraft(run, wave.form_id)}
          />
          <Fold title="Placement details">{placement}</Fold>
        </>
      ) : (
        placement
      )}
      {record.computed_result && !run.isFinishing.value && (
        <AnotherChild child={child} onTakeOut={run.takeOut} />
      )}
      {wayBack}
    </>
  );
}

function isDraft({ start }: BigRun, formId: string): boolean {
  // The form is looked up by the id in the result, not by the one chosen at the start. An id that
  // is missing from the list counts as no draft.
  return start.forms.forms.some(form => form.form_id === formId && form.needs_review);
}
