import { type ReadonlySignal, useComputed } from '@preact/signals';
import type { SaveQueueState } from '../../data/assessment/save-queue.ts';
import { SAVING_WORDS, SaveState } from '../../ui/status/SaveState.tsx';
import { useLater } from './use-later.ts';

interface QueueSaveStateProps {
  queue: { readonly state: SaveQueueState };
  /** Before that there is nothing to say. */
  isStored: ReadonlySignal<boolean>;
}

const SHOWN = { error: 'failed', saving: 'saving', saved: 'saved' } as const;

/**
 * Whether the marks are stored. The words change in the frame of the tap, or "Saved" would stand beside
 * a mark that isn't; the rest of the pill is drawn after it.
 */
export function QueueSaveState({ queue, isStored }: QueueSaveStateProps) {
  const words = useComputed(() => SAVING_WORDS[SHOWN[queue.state]]);
  const state = useLater(useComputed(() => queue.state)).value;
  const isNew = state === 'saved' && !isStored.value;
  return (
    <SaveState
      state={isNew ? 'idle' : SHOWN[state]}
      words={words}
      data-testid="save-state"
      data-state={state}
    />
  );
}
