/*
 * Lays out a whole run: header, save warning, and either the open part or the end of the run, with
 * a mask for the child that can take their place. The run's record decides the step, and the step
 * decides the part and whether there is a card to show. The header turns the child view on;
 * leaving the mask, or reaching a step without a card, turns it off.
 */
import { useComputed, useSignal } from '@preact/signals';
import { useEffect, useLayoutEffect } from 'preact/hooks';
import { session } from '../../../shell/session.ts';
import { Alert } from '../../../ui/Alert.tsx';
import { cardHint, cardLineTokens } from '../../engine/placement/placement-cards.ts';
import { formOf, subtaskOfState } from '../../engine/placement/placement-run.ts';
import { RunBanner } from '../run-list/RunBanner.tsx';
import { StudentMask } from '../StudentMask.tsx';
import { assessmentSaves } from '../save-queue.ts';
import { EndOfRun } from './EndOfRun.tsx';
import type { OpenRun } from './open-run.ts';
import { PartOfRun } from './PartOfRun.tsx';
import { RunHeader } from './RunHeader.tsx';
import styles from './RunScreen.module.css';

/** Draws itself again only when the run moves on; each tap is drawn by the part that is open. */
export function RunScreen({ run }: { run: OpenRun }) {
  const { bundle } = run.start;
  const step = useComputed(() => run.record.value.machine_state?.state).value;
  const formId = useComputed(() => run.record.value.form_id).value;
  // Undefined both when the run has no machine state and when the state has no subtask; either way
  // there is no card hint and no mask.
  const part = step && subtaskOfState(step);
  const several = run.several.value;

  // The next part begins at its top, wherever the last one was left.
  useLayoutEffect(() => scrollTo(0, 0), [step]);

  const isChildView = useSignal(false);
  // Without this reset the flag would outlast a step that has no card, and the mask would come
  // back by itself at the next one that has.
  useEffect(() => {
    if (!part) isChildView.value = false;
  }, [part, isChildView]);

  // The flag is tested together with the part because the effect above runs only after drawing:
  // for one render the flag can still be true with no part left.
  return (
    <>
      {isChildView.value && part && (
        <StudentMask
          subtask={part}
          lines={cardLineTokens(formOf(bundle, formId), part)}
          onExit={() => {
            isChildView.value = false;
          }}
        />
      )}
      {/* Hidden, not taken away: the story's timer and the choices made go on. */}
      <div class={styles.run} hidden={isChildView.value && part !== undefined}>
        {several && <RunBanner {...several} onStop={run.forgetOthers} />}
        <RunHeader
          run={run}
          cardHint={part && cardHint(formId, part)}
          onChildView={() => {
            isChildView.value = true;
          }}
        />
        <SaveProblem run={run} />
        {step && run.machine ? (
          <PartOfRun key={step} step={step} run={run} machine={run.machine} />
        ) : (
          <EndOfRun run={run} canOverride={session.can('group.override')} />
        )}
      </div>
    </>
  );
}

/**
 * Appears for the run's own error or for a failed queue. One trailing full stop is cut from the
 * message, so 'Disk full.' reads 'Could not save: Disk full.' and not with two.
 */
function SaveProblem({ run }: { run: OpenRun }) {
  const problem = run.saveError.value;
  if (!problem && assessmentSaves.state !== 'error') return null;
  return (
    <Alert tone="alert">
      Could not save{problem && `: ${problem.replace(/\.$/, '')}`}. Do not close the app. Unlock
      again if it locked, then reopen this child.
    </Alert>
  );
}
