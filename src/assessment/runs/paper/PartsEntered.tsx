/*
 * Lists the parts of a sheet that are already typed in, each with a tick, followed by the current
 * one if given.
 */
import styles from './PartsEntered.module.css';

interface PartsEnteredProps {
  label: string;
  done: readonly string[];
  /** The one being entered, where the list shows it. */
  current?: string;
}

/**
 * Items are keyed by position, so two parts with the same title don't clash.
 */
export function PartsEntered({ label, done, current }: PartsEnteredProps) {
  return (
    <ol class={styles.parts} aria-label={label}>
      {done.map((title, position) => (
        <li key={position}>{title} ✓</li>
      ))}
      {current && <li aria-current="step">{current}</li>}
    </ol>
  );
}
