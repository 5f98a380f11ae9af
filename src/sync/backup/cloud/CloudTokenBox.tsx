/*
 * Displays the backup token with a button that copies it, and passes a failed copy to the parent,
 * which owns the alert.
 */
import { useSignal } from '@preact/signals';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import styles from '../../sync-pages.module.css';

interface Props {
  token: string;
  onProblem: (text: string) => void;
}

/** Shows the token in full: without a written copy, a lost laptop takes the online backups with it. */
export function CloudTokenBox({ token, onProblem }: Props) {
  const isCopied = useSignal(false);

  async function copy(): Promise<void> {
    // Covers a refused write and also a page where the browser offers no clipboard at all, since
    // reading writeText from undefined throws here too.
    try {
      await navigator.clipboard.writeText(token);
      isCopied.value = true;
    } catch {
      // Takes back "Copied" from an earlier success, so the label does not contradict the message.
      isCopied.value = false;
      onProblem('Could not copy. Select the token and copy it by hand.');
    }
  }

  return (
    <Card tone="sunk" data-testid="cloud-token-box">
      <h3>Your backup token</h3>
      <p class={styles.code} data-testid="cloud-token">
        {token}
      </p>
      <p data-testid="cloud-token-warning">
        Write it down and keep it with the transfer code (Settings › Club). If the token or the
        transfer code is lost, the online backups cannot be opened.
      </p>
      <Button data-testid="cloud-copy" onClick={copy}>
        {isCopied.value ? 'Copied' : 'Copy'}
      </Button>
    </Card>
  );
}
