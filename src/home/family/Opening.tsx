import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './Opening.module.css';

/** Stands in for a family page until it is read, or says why it could not be. */
export function Opening({
  failure,
  text = 'Opening…',
}: {
  failure?: string | null;
  text?: string;
}) {
  if (!failure) {
    return (
      <p role="status" class={styles.opening}>
        {text}
      </p>
    );
  }
  // A browser does not fetch a script a second time until the page is loaded anew.
  const tryAgain = (
    <Button data-testid="read-again" onClick={() => location.reload()}>
      Try again
    </Button>
  );
  return (
    <Alert tone="alert" title="Could not open the practice." actions={tryAgain}>
      <p>The first time needs the internet. What was saved before is still there.</p>
      <p class={styles.reason}>{failure}</p>
    </Alert>
  );
}
