import { useSignal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import {
  canKeepOffline,
  isInstalled,
  isKeptOffline,
  isPassingPage,
  OFFLINE_COPY_SIZE,
} from '../../shell/device.ts';
import { canInstall, onInstallChange, promptInstall } from '../../shell/updates/install.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import styles from './InstallHint.module.css';

export function InstallHint({ onDismiss }: { onDismiss: () => void }) {
  const hasOffer = useSignal(canInstall());
  const lookForOffer = () => {
    hasOffer.value = canInstall();
  };
  useEffect(() => {
    lookForOffer();
    return onInstallChange(lookForOffer);
  }, []);

  async function install(): Promise<void> {
    // An offer that fails is used up; the way by the menu takes its place.
    if (await promptInstall().catch(() => false)) onDismiss();
    else lookForOffer();
  }

  // On a slow line the offline copy takes minutes.
  const isKept = useMemo(isKeptOffline, []);
  const first = isKept
    ? ''
    : `Keep the internet on during this practice. It loads ${OFFLINE_COPY_SIZE}, once. `;

  // From an iPhone's home screen the app would open without this practice, and elsewhere it needs an offline copy.
  if (isInstalled() || isPassingPage() || !canKeepOffline()) return null;
  return (
    <section class={styles.hint} data-testid="home-install">
      <h2>Put Home practice on your home screen</h2>
      {hasOffer.value ? (
        <>
          <p class={styles.whole}>{first}Then it opens like an app, even with no signal.</p>
          <Button
            size="small"
            variant="primary"
            data-testid="home-install-button"
            onClick={install}
          >
            Add to home screen
          </Button>
        </>
      ) : (
        <p data-testid="home-install-tip">
          Open your browser menu (⋮) and tap “Add to Home screen”. {first}Then it opens like an app,
          even with no signal.
        </p>
      )}
      <Button size="small" data-testid="home-install-dismiss" onClick={onDismiss}>
        Not now
      </Button>
    </section>
  );
}
