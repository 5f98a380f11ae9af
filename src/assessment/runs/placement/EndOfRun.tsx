import { isPlacementForm } from '../../../rules/assessment/placement/placement-result.ts';
import { isRemovedResult } from '../../../rules/assessment/placement/removed-results.ts';
import { backLink } from '../back-link.ts';
import { WayBackBar } from '../parts/WayBackBar.tsx';
import { ItemByItemPanel } from '../result/ItemByItemPanel.tsx';
import { PlacementResultView } from '../result/PlacementResultView.tsx';
import { RemovedResult, RemoveResult } from '../result/RemoveResult.tsx';
import { ResultForLater } from '../result/ResultForLater.tsx';
import { SavedLine } from '../SavedLine.tsx';
import type { PlacementRun } from './placement-run.ts';

/** What came out, for the adult, and the way back to where the assessment was opened. */
export function EndOfRun({ run }: { run: PlacementRun }) {
  const record = run.record.value;
  const child = run.child.value;
  if (isRemovedResult(record)) {
    return (
      <>
        <RemovedResult
          child={child}
          onCorrect={run.correct}
          date={record.assessed_on}
          assessment={record}
        />
        <WayBackBar back={backLink(run)} child={child} />
      </>
    );
  }
  const hasItems = record.status === 'COMPLETED' && isPlacementForm(record.form_id);
  const result = <PlacementResultView run={run} />;
  return (
    <>
      {record.status === 'COMPLETED' ? (
        <ResultForLater child={child} news={<SavedLine run={run} saved="Saved." />}>
          {result}
          {record.computed_result && !run.isFinishing.value && (
            <RemoveResult child={child} onCorrect={run.correct} />
          )}
          {hasItems && <ItemByItemPanel record={record} bundle={run.start.bundle} />}
        </ResultForLater>
      ) : (
        result
      )}
      <WayBackBar back={backLink(run)} child={child} />
    </>
  );
}
