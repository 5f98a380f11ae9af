/*
 * Tells the family whether the practice will open without the internet, and changes its answer in
 * place when a service worker takes control of the page.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { canKeepOffline, isKeptOffline } from '../../shell/device.ts';
import { Alert } from '../../ui/status/Alert.tsx';

/** For a family that puts the phone away after its first practice: will it open without the internet? */
export function OfflineNote() {
  // Held in a signal so that a fresh look redraws the note.
  const isKept = useSignal(isKeptOffline());
  useEffect(() => {
    const look = () => {
      isKept.value = isKeptOffline();
    };
    // Browsers leave `serviceWorker` undefined outside a secure context, hence the `?.`; the note
    // then stays with its first answer.
    navigator.serviceWorker?.addEventListener('controllerchange', look);
    return () => navigator.serviceWorker?.removeEventListener('controllerchange', look);
  }, []);
  return (
    <Alert tone={isKept.value ? 'good' : 'careful'} role="status" data-testid="home-offline-note">
      {isKept.value
        ? 'All loaded. Next time, the practice opens without the internet too.'
        : canKeepOffline()
          ? 'Not all loaded yet: next time it needs the internet again. Leave this page and the internet on.'
          : 'This window can’t keep the practice: next time it needs the internet again. To keep it, open the link in an ordinary browser window.'}
    </Alert>
  );
}
