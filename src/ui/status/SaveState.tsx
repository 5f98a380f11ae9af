import type { ReadonlySignal } from '@preact/signals';
import styles from './SaveState.module.css';
import { StatusPill } from './StatusPill.tsx';

export type SavingState = 'idle' | 'saving' | 'saved' | 'failed';

export const SAVING_WORDS = { saving: 'Saving…', saved: 'Saved', failed: 'Not saved!' } as const;
const TONES = { saving: undefined, saved: 'good', failed: 'alert' } as const;

interface SavePillProps {
  state: Exclude<SavingState, 'idle'>;
  /** For words that are ahead of the state: a signal changes them without drawing the pill again. */
  words?: ReadonlySignal<string>;
}

interface SaveStateProps extends Pick<SavePillProps, 'words'> {
  state: SavingState;
  'data-testid'?: string;
}

/** Says what became of the last change; keeps its place, so that its news is read out. */
export function SaveState({ state, words, ...rest }: SaveStateProps) {
  return (
    <span role="status" {...rest}>
      {state !== 'idle' && <SavePill state={state} words={words} />}
    </span>
  );
}

/** The same within a place that is read out as a whole. */
export function SavePill({ state, words }: SavePillProps) {
  return (
    <StatusPill tone={TONES[state]} class={styles.pill}>
      {words ?? SAVING_WORDS[state]}
    </StatusPill>
  );
}
