/*
 * Shows the build beside a button that runs the package check again. The button is disabled during
 * a run, so a second can't be started from here.
 */
import { Button } from '../../../ui/buttons/Button.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { useFocusAfter } from '../../use-focus-after.ts';
import { buildText } from './package-report.ts';
import type { PackageCheck } from './use-package-check.ts';

export function BuildChip({ check: { report, isRunning, run } }: { check: PackageCheck }) {
  // A disabled button can lose the keyboard focus, so run is wrapped and the hook is told when the
  // check is running.
  const keepingFocus = useFocusAfter(isRunning);
  return (
    <div class="row">
      <Button
        size="small"
        icon="refresh"
        data-testid="run-asset-check"
        disabled={isRunning}
        onClick={keepingFocus(run)}
      >
        {isRunning ? 'Checking…' : 'Run asset check'}
      </Button>
      <StatusPill data-testid="settings-build">{buildText(report)}</StatusPill>
    </div>
  );
}
