import { type ReadonlySignal, useComputed } from '@preact/signals';
import type { SaveQueueState } from '../../data/assessment/save-queue.ts';
import { SaveState } from '../../ui/status/SaveState.tsx';
import { useLater } from './use-later.ts';

interface QueueSaveStateProps {
  queue: { readonly state: SaveQueueState };
  /** Before that there is nothing to say. */
  isStored: ReadonlySignal<boolean>;
}

const SHOWN = { error: 'failed', saving: 'saving', saved: 'saved' } as const;

/**
 * Whether the marks are stored. "Saved" vanishes in the frame of the tap, for it must not stand beside a
 * mark that isn't. Other words would need a new layout, which is dear: they come after that frame.
 */
export function QueueSaveState({ queue, isStored }: QueueSaveStateProps) {
  const shown = useLater(useComputed(() => queue.state));
  const isOutdated = useComputed(() => shown.value === 'saved' && queue.state !== 'saved');
  const state = shown.value;
  const isNew = state === 'saved' && !isStored.value;
  return (
    <SaveState
      state={isNew ? 'idle' : SHOWN[state]}
      isOutdated={isOutdated}
      data-testid="save-state"
      data-state={state}
    />
  );
}
