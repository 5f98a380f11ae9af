import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { Alert } from '../../ui/status/Alert.tsx';
import { canKeepOffline, isKeptOffline, OFFLINE_COPY_SIZE } from '../device.ts';

/** For a family that puts the phone away after its first use: will the practice open without the internet? */
export function OfflineNote() {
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
    <Alert tone={isKept.value ? 'good' : 'careful'} role="status">
      {isKept.value
        ? 'All loaded. Next time, the practice opens without the internet too.'
        : canKeepOffline()
          ? `Not all loaded yet: next time it needs the internet again. Keep the practice open and the internet on. It takes ${OFFLINE_COPY_SIZE} of free space.`
          : 'This window can’t keep the practice: next time it needs the internet again. To keep it, open the link in an ordinary browser window.'}
    </Alert>
  );
}
