import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { normaliseBaseUrl } from '../../base/bytes.ts';
import { ONLINE_LIBRARY_ADDRESS } from '../../shell/build-settings.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { Alert } from '../../ui/Alert.tsx';
import { AddBooksPanel } from '../adding/AddBooksPanel.tsx';
import type { LibraryOnline, LibraryOnlineProps } from '../online/LibraryOnline.tsx';

const ONLINE_LIBRARY_BASE = normaliseBaseUrl(ONLINE_LIBRARY_ADDRESS);

export function AddingColumn({ onimported }: { onimported: () => void }) {
  return (
    <div class="page">
      {ONLINE_LIBRARY_BASE && !isTouchDevice() && (
        <LazyLibraryOnline base={ONLINE_LIBRARY_BASE} onimported={onimported} />
      )}
      <AddBooksPanel onimported={onimported} />
    </div>
  );
}

function LazyLibraryOnline(props: LibraryOnlineProps) {
  const loaded = useSignal<typeof LibraryOnline | 'FAILED' | null>(null);
  useEffect(() => {
    import('../online/LibraryOnline.tsx').then(
      module => (loaded.value = module.LibraryOnline),
      () => (loaded.value = 'FAILED'),
    );
  }, []);
  const Panel = loaded.value;
  if (Panel === 'FAILED') {
    return (
      <Alert tone="careful">Could not open the online library. Reload the page to try again.</Alert>
    );
  }
  return Panel && <Panel {...props} />;
}
