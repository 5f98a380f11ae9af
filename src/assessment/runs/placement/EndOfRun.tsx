import { hasLaterResult } from '../../../rules/assessment/placement/newest-result.ts';
import { isPlacementForm } from '../../../rules/assessment/placement/placement-result.ts';
import { isRemovedResult } from '../../../rules/assessment/placement/removed-results.ts';
import { isSettled } from '../../../rules/club/move-up/move-up-advice.ts';
import { session } from '../../../shell/session/session.ts';
import { backLink } from '../back-link.ts';
import { WayBackBar } from '../parts/WayBackBar.tsx';
import { ClassPlaceButton, ClassPlaceLine } from '../result/ClassPlaceLine.tsx';
import { nameInSight } from '../result/child-looks-on.ts';
import {
  gaveFirstLevel,
  hasNewLevel,
  isPlacedElsewhere,
  trackInDoubt,
} from '../result/first-placement.ts';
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
  const needsClass = hasNewLevel(run);
  const { above, below } = trackInDoubt(run);
  const result = (
    <PlacementResultView
      record={record}
      childName={nameInSight(child)}
      firstPlacement={gaveFirstLevel(run)}
      isPlacedElsewhere={isPlacedElsewhere(run)}
      isSettled={isSettled(child, record)}
      classPlace={needsClass && <ClassPlaceLine child={child} />}
      isOutdated={hasLaterResult(child, record)}
      trackAbove={above}
      trackBelow={below}
      canOverride={session.can('group.override')}
      onOverride={run.override}
    />
  );
  return (
    <>
      {record.status === 'COMPLETED' ? (
        <ResultForLater
          child={child}
          news={<SavedLine run={run} saved="Saved." />}
          ways={needsClass && <ClassPlaceButton child={child} />}
        >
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
