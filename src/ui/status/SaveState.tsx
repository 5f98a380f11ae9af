import type { ReadonlySignal } from '@preact/signals';
import styles from './SaveState.module.css';
import { StatusPill } from './StatusPill.tsx';

export type SavingState = 'idle' | 'saving' | 'saved' | 'failed';

const WORDS = { saving: 'Saving…', saved: 'Saved', failed: 'Not saved!' } as const;
const TONES = { saving: undefined, saved: 'good', failed: 'alert' } as const;

interface SavePillProps {
  state: Exclude<SavingState, 'idle'>;
  /** Hides the pill until the next state is drawn. A signal does so without drawing it again. */
  isOutdated?: ReadonlySignal<boolean>;
}

interface SaveStateProps extends Pick<SavePillProps, 'isOutdated'> {
  state: SavingState;
  'data-testid'?: string;
}

/** Says what became of the last change; keeps its place, so that its news is read out. */
export function SaveState({ state, isOutdated, ...rest }: SaveStateProps) {
  return (
    <span role="status" {...rest}>
      {state !== 'idle' && <SavePill state={state} isOutdated={isOutdated} />}
    </span>
  );
}

/** The same within a place that is read out as a whole. */
export function SavePill({ state, isOutdated }: SavePillProps) {
  return (
    <StatusPill tone={TONES[state]} class={styles.pill} data-outdated={isOutdated}>
      {WORDS[state]}
    </StatusPill>
  );
}
