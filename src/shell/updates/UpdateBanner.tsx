/*
 * Shows the waiting update with its download size and two choices, install or later. What it shows
 * comes from updateState, and the buttons only call the functions beside it. While an installation
 * runs both buttons are disabled; a failure is shown next to the offer, so the same button serves
 * for another try.
 */
import { formatBytes } from '../../base/format-bytes.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import styles from './UpdateBanner.module.css';
import { acceptUpdate, postponeUpdate, updateState } from './update-offer.ts';

/** Offers a new version of the application; nothing is installed before an adult says so. */
export function UpdateBanner() {
  const { offer, isInstalling, failure } = updateState;
  if (!offer) return null;
  return (
    <div role="status" class={styles.banner}>
      <div class={styles.text}>
        A new version is ready. Download size: <strong>{formatBytes(offer.bytes)}</strong>.
        {failure && <p class={styles.error}>Update failed: {failure}</p>}
      </div>
      <Button
        variant="primary"
        disabled={isInstalling}
        onClick={() => acceptUpdate(offer)}
        data-testid="update-now"
      >
        {isInstalling ? 'Downloading…' : 'Update now'}
      </Button>
      <Button disabled={isInstalling} onClick={postponeUpdate}>
        Later
      </Button>
    </div>
  );
}
