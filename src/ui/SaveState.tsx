import { StatusPill } from './StatusPill.tsx';

export type SavingState = 'idle' | 'saving' | 'saved' | 'failed';

const WORDS = { idle: '', saving: 'Saving…', saved: 'Saved', failed: 'Not saved!' } as const;
const TONES = { idle: undefined, saving: undefined, saved: 'good', failed: 'alert' } as const;

/** Says what became of the last change; keeps its place, so that its news is read out. */
export function SaveState({ state, ...rest }: { state: SavingState; 'data-testid'?: string }) {
  return (
    <span role="status" {...rest}>
      {state !== 'idle' && <StatusPill tone={TONES[state]}>{WORDS[state]}</StatusPill>}
    </span>
  );
}
