/*
 * Draws a run that is over. It reads the run's record and child from signals while rendering, so a
 * change to either draws it again, and makes the result view once for both branches. A completed
 * run gets that view inside a frame with the saved line and the follow-up panels; with another
 * status the view stands alone.
 */
import { isPlacementForm } from '../../../rules/assessment/placement/placement-result.ts';
import { backLink } from '../back-link.ts';
import { WayBackBar } from '../parts/WayBackBar.tsx';
import { AnotherChild } from '../result/AnotherChild.tsx';
import { ItemByItemPanel } from '../result/ItemByItemPanel.tsx';
import { PlacementResultView } from '../result/PlacementResultView.tsx';
import { ResultForLater } from '../result/ResultForLater.tsx';
import { SavedLine } from '../SavedLine.tsx';
import type { PlacementRun } from './placement-run.ts';

/** What came out, for the adult, and the way back to where the assessment was opened. */
export function EndOfRun({ run }: { run: PlacementRun }) {
  const record = run.record.value;
  const child = run.child.value;
  // Both are needed: a status alone doesn't tell whether form_id names a form whose items the
  // bundle has.
  const hasItems = record.status === 'COMPLETED' && isPlacementForm(record.form_id);
  const result = <PlacementResultView run={run} />;
  return (
    <>
      {record.status === 'COMPLETED' ? (
        <ResultForLater child={child} news={<SavedLine run={run} saved="Saved." />}>
          {result}
          {record.computed_result && !run.isFinishing.value && (
            <AnotherChild child={child} onTakeOut={run.takeOut} />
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
