import { Button } from '../../../ui/buttons/Button.tsx';
import { useOfRun } from '../parts/part-view.ts';
import type { PanelProps } from './panel-props.ts';

/** A child whom the gate placed low is spared the passage, unless the adult knows better. */
export function PassageSkipped({ run, progress }: PanelProps) {
  const isSkipped = useOfRun(progress.machine, state => state.orf?.skipped_by_rule ?? false);
  if (!isSkipped) return null;
  return (
    <p class="row" data-testid="orf-skipped">
      {/* The child sits beside this. */}
      <span>
        The passage will be skipped
        <span hidden> (level {progress.machine.peek().gate.assigned_level})</span>.
      </span>
      <Button onClick={() => run.dispatch({ type: 'UNLOCK_ORF' })}>Try the passage anyway</Button>
    </p>
  );
}
