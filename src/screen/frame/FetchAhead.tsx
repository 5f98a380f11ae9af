import { useSignal } from '@preact/signals';
import { useLayoutEffect } from 'preact/hooks';
import styles from './FetchAhead.module.css';

interface FetchAheadProps {
  /** Mostly made with `lazyPart`. */
  parts: readonly { fetchCode(): Promise<boolean> }[];
}

/**
 * Fetches what a screen's first picture does not show as soon as the screen opens, so that no key waits
 * for it. A failure is said at once: the adult can start again before the class has come to that part.
 */
export function FetchAhead({ parts }: FetchAheadProps) {
  const hasFailed = useSignal(false);
  useLayoutEffect(() => {
    for (const part of parts) {
      void part.fetchCode().then(isThere => {
        if (!isThere) hasFailed.value = true;
      });
    }
  }, []);
  if (!hasFailed.value) return null;
  return (
    <p class={styles.failure} role="alert">
      Part of this screen could not be loaded. Close the app and open it again.
    </p>
  );
}
