import styles from './SaveState.module.css';
import { StatusPill } from './StatusPill.tsx';

export type SavingState = 'idle' | 'saving' | 'saved' | 'failed';

const WORDS = { saving: 'Saving…', saved: 'Saved', failed: 'Not saved!' } as const;
const TONES = { saving: undefined, saved: 'good', failed: 'alert' } as const;

/** Says what became of the last change; keeps its place, so that its news is read out. */
export function SaveState({ state, ...rest }: { state: SavingState; 'data-testid'?: string }) {
  return (
    <span role="status" {...rest}>
      {state !== 'idle' && <SavePill state={state} />}
    </span>
  );
}

/** The same within a place that is read out as a whole. */
export function SavePill({ state }: { state: Exclude<SavingState, 'idle'> }) {
  return (
    <StatusPill tone={TONES[state]} class={styles.pill}>
      {WORDS[state]}
    </StatusPill>
  );
}
