import { Alert } from '../../ui/status/Alert.tsx';
import styles from './SaveFailure.module.css';

/** Scrolls into view as it appears: the button that failed may lie far down the page. */
export function SaveFailure({ message }: { message: string | null }) {
  if (message === null) return null;
  return (
    <div ref={bringIntoView} class={styles.failure}>
      <Alert tone="alert">Could not save: {message}</Alert>
    </div>
  );
}

function bringIntoView(element: HTMLElement | null): void {
  element?.scrollIntoView({ block: 'nearest' });
}
