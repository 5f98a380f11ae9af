/*
 * Small notices for a screen that is loading, could not load or could not save; the two failures
 * are alerts, so a screen reader announces them at once.
 */
import look from './look.module.css';
import styles from './ScreenNotice.module.css';

export function ScreenLoading() {
  return (
    <p class={styles.notice} role="status">
      Loading…
    </p>
  );
}

export function LoadFailure({ message, onRetry }: { message: string; onRetry(): unknown }) {
  return (
    <div class={styles.notice}>
      <p role="alert">Could not load: {message}</p>
      <button type="button" class={look.button} onClick={onRetry}>
        Try again
      </button>
    </div>
  );
}

export function SaveFailure({ message }: { message: string | null }) {
  // Only null hides the line; an empty message would still show it.
  if (message === null) return null;
  return (
    <p class={styles.failure} role="alert">
      Could not save: {message}
    </p>
  );
}
