import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { formatBytes } from '../../base/format-bytes.ts';
import { messageOf } from '../../base/message-of.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import styles from './UpdateBanner.module.css';
import { checkForUpdate, installUpdate, type UpdateOffer } from './updates.ts';

/** The check reads two lists of all files: the lock screen or the first page comes before it. */
const PAGE_FIRST_MS = 1000;

/** Offers a new version of the application; nothing is installed before an adult says so. */
export function UpdateBanner() {
  const offer = useSignal<UpdateOffer | null>(null);
  const isBusy = useSignal(false);
  const error = useSignal<string | null>(null);

  useEffect(() => {
    let isPlaced = true;
    const check = async () => {
      if (isBusy.value) return;
      const found = await checkForUpdate();
      if (isPlaced && !isBusy.value) offer.value = found;
    };
    const firstCheck = setTimeout(check, PAGE_FIRST_MS);
    addEventListener('online', check);
    // Another window has installed the version that this one still offers.
    const worker = navigator.serviceWorker;
    worker?.addEventListener('controllerchange', check);
    return () => {
      isPlaced = false;
      clearTimeout(firstCheck);
      removeEventListener('online', check);
      worker?.removeEventListener('controllerchange', check);
    };
  }, []);

  const update = async (accepted: UpdateOffer) => {
    isBusy.value = true;
    error.value = null;
    try {
      await installUpdate(accepted);
    } catch (failure) {
      error.value = messageOf(failure);
      isBusy.value = false;
    }
  };

  const offered = offer.value;
  if (!offered) return null;
  return (
    <div role="status" class={styles.banner} data-testid="update-banner">
      <div class={styles.text}>
        A new version is ready. Download size: <strong>{formatBytes(offered.bytes)}</strong>.
        {error.value && <p class={styles.error}>Update failed: {error.value}</p>}
      </div>
      <Button
        variant="primary"
        disabled={isBusy.value}
        onClick={() => update(offered)}
        data-testid="update-now"
      >
        {isBusy.value ? 'Downloading…' : 'Update now'}
      </Button>
      <Button
        disabled={isBusy.value}
        onClick={() => {
          offer.value = null;
        }}
        data-testid="update-later"
      >
        Later
      </Button>
    </div>
  );
}
