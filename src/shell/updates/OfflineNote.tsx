import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { Alert } from '../../ui/status/Alert.tsx';
import { canKeepOffline, isKeptOffline, OFFLINE_COPY_SIZE } from '../device.ts';

/** For whoever puts a phone away after its first use: will `what` open without the internet? */
export function OfflineNote({ what }: { what: 'the practice' | 'the app' }) {
  const isKept = useSignal(isKeptOffline());
  useEffect(() => {
    const look = () => {
      isKept.value = isKeptOffline();
    };
    navigator.serviceWorker?.addEventListener('controllerchange', look);
    // It may have come since the note was drawn.
    look();
    return () => navigator.serviceWorker?.removeEventListener('controllerchange', look);
  }, []);
  return (
    <Alert tone={isKept.value ? 'good' : 'careful'} role="status" data-testid="offline-note">
      {isKept.value
        ? `All loaded. Next time, ${what} opens without the internet too.`
        : canKeepOffline()
          ? `Not all loaded yet: next time it needs the internet again. Keep ${what} open and the internet on. It takes ${OFFLINE_COPY_SIZE} of free space.`
          : `This window can’t keep ${what}: next time it needs the internet again. To keep it, open the link in an ordinary browser window.`}
    </Alert>
  );
}
