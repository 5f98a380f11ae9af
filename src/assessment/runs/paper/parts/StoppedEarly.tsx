/*
 * Draws the tick box for a part that was stopped early and compares it with the marks in the run.
 * The tick itself belongs to the caller. A tick without the matching marks only shows a hint;
 * nothing is marked or unticked here.
 */
import { isStopMarked } from '../../../../rules/assessment/paper/part-events.ts';
import { CheckboxField } from '../../../../ui/fields/CheckboxField.tsx';
import { type PartViewProps, useOfRun } from '../../parts/part-view.ts';

interface StoppedEarlyProps extends PartViewProps {
  /** The items that have to be wrong for it. */
  what: 'first sentence' | 'first 5';
  checked: boolean;
  onValue: (checked: boolean) => void;
}

export function StoppedEarly({ what, checked, onValue, ...run }: StoppedEarlyProps) {
  // Derived from the run, so the hint goes as soon as the marks agree with the tick.
  const isMarked = useOfRun(run.machine, state => isStopMarked(run.bundle, state));
  return (
    <CheckboxField
      label={`Stopped early (${what} all wrong)`}
      checked={checked}
      onValue={onValue}
      hint={
        checked && !isMarked
          ? `The paper says stopped early: mark the ${what} wrong as on the paper.`
          : undefined
      }
    />
  );
}
