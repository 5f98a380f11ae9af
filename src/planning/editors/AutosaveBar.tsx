import type { ComponentChildren } from 'preact';
import { StatusPill, type Tone } from '../../ui/status/StatusPill.tsx';
import styles from './AutosaveBar.module.css';
import type { AutosaveStatus } from './setting-autosave.ts';

interface AutosaveBarProps {
  status: AutosaveStatus;
  /** What a failed write says. */
  failure: string;
  testid: string;
  /** Why the edit is not saved. */
  children?: ComponentChildren;
}

/** What became of the last edit; stays at the foot of the window while a long form scrolls. */
export function AutosaveBar({ status, failure, testid, children }: AutosaveBarProps) {
  const words: Record<AutosaveStatus, readonly [text?: string, tone?: Tone]> = {
    idle: [],
    pending: ['Saving…'],
    saving: ['Saving…'],
    saved: ['Saved', 'good'],
    invalid: ['Not saved', 'careful'],
    error: [failure, 'alert'],
  };
  const [text, tone] = words[status];
  return (
    <div class={styles.bar}>
      {children}
      <p role="status" class={styles.status} data-testid={testid}>
        {text && <StatusPill tone={tone}>{text}</StatusPill>}
      </p>
    </div>
  );
}
