/*
 * Shows the "Plan file" button with its popover, and gets the panel by a dynamic import with a
 * loading sign meanwhile; isOpen is held here so that the panel can close the popover through
 * onClose.
 */
import { useSignal } from '@preact/signals';
import { lazyPart } from '../../../ui/lazy-part.tsx';
import { Loading } from '../../../ui/status/Loading.tsx';
import { Popover } from '../Popover.tsx';
import type { PlanFiles } from './plan-files.ts';

const PlanFilePanel = lazyPart(async () => (await import('./PlanFilePanel.tsx')).PlanFilePanel, {
  waiting: <Loading />,
});

export function PlanFileMenu({ files }: { files: PlanFiles }) {
  const isOpen = useSignal(false);
  return (
    <Popover
      isOpen={isOpen}
      summary="Plan file"
      button={{ 'data-testid': 'plan-menu' }}
      label="Plan file"
      testid="plan-menu-panel"
    >
      <PlanFilePanel files={files} onClose={() => (isOpen.value = false)} />
    </Popover>
  );
}
