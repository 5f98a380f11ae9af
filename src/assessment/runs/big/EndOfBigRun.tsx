import { useRef } from 'preact/hooks';
import { hasLaterResult } from '../../../rules/assessment/placement/newest-result.ts';
import { isRemovedResult } from '../../../rules/assessment/placement/removed-results.ts';
import { Fold } from '../../../ui/layout/Fold.tsx';
import { backLink } from '../back-link.ts';
import { WayBackBar } from '../parts/WayBackBar.tsx';
import { trackInDoubt } from '../result/first-placement.ts';
import { PlacementResultView } from '../result/PlacementResultView.tsx';
import { RemovedResult, RemoveResult } from '../result/RemoveResult.tsx';
import { SavedLine } from '../SavedLine.tsx';
import type { BigRun } from './big-run.ts';
import { WaveResultPanel } from './WaveResultPanel.tsx';

/** What came out, for the adult, and the ways back. */
export function EndOfBigRun({ run }: { run: BigRun }) {
  const record = run.record.value;
  const { wave } = record;
  const child = run.child.value;
  const { above, below } = trackInDoubt(run);
  // The question must be seen, and what holds it stays open when it is answered.
  const isAsked = useRef(!hasLaterResult(child, record) && (above ?? below) !== null).current;
  const wayBack = <WayBackBar back={backLink(run)} child={child} />;
  if (isRemovedResult(record)) {
    return (
      <>
        <RemovedResult
          child={child}
          onCorrect={run.correct}
          date={record.assessed_on}
          assessment={record}
        />
        {wayBack}
      </>
    );
  }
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
          <Fold title="Placement details" open={isAsked}>
            {placement}
          </Fold>
        </>
      ) : (
        placement
      )}
      {record.computed_result && !run.isFinishing.value && (
        <RemoveResult child={child} onCorrect={run.correct} />
      )}
      {wayBack}
    </>
  );
}

function isDraft({ start }: BigRun, formId: string): boolean {
  return start.forms.forms.some(form => form.form_id === formId && form.needs_review);
}
