/*
 * Shows the given server address after a label, for the cloud screens.
 */
import styles from './ServerLine.module.css';

export function ServerLine({ server }: { server: string }) {
  return (
    <p>
      Server:{' '}
      <strong class={styles.address} data-testid="cloud-server">
        {server}
      </strong>
    </p>
  );
}
