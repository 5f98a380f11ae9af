/*
 * Draws the column for adding books: the online library, if there is one for this device, above
 * the panel that is always there. Both report through the same `onimported`.
 */
import { normaliseBaseUrl } from '../../base/base-url.ts';
import { ONLINE_LIBRARY_ADDRESS } from '../../shell/build-settings.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { lazyPart } from '../../ui/lazy-part.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { AddBooksPanel } from '../adding/AddBooksPanel.tsx';

/**
 * An empty result here hides the online library altogether.
 */
const ONLINE_LIBRARY_BASE = normaliseBaseUrl(ONLINE_LIBRARY_ADDRESS);

/**
 * Imported on demand, so its code can load apart from the shelf; `failed` covers a load that
 * breaks off.
 */
const LibraryOnline = lazyPart(
  async () => (await import('../online/LibraryOnline.tsx')).LibraryOnline,
  {
    failed: () => (
      <Alert tone="careful">Could not open the online library. Reload the page to try again.</Alert>
    ),
  },
);

export function AddingColumn({ onimported }: { onimported: () => void }) {
  return (
    <div class="page">
      {ONLINE_LIBRARY_BASE && !isTouchDevice() && (
        <LibraryOnline base={ONLINE_LIBRARY_BASE} onimported={onimported} />
      )}
      <AddBooksPanel onimported={onimported} />
    </div>
  );
}
