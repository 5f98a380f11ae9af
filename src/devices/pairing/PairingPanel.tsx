import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { lazyPart } from '../../ui/lazy-part.tsx';
import type { ScreenPairProps } from './ScreenPair.tsx';

/** `ScreenPair` for the big screens: the scanner and the QR codes load when it is first opened. */
export const PairingPanel = lazyPart<ScreenPairProps>(
  async () => (await import('./ScreenPair.tsx')).ScreenPair,
  {
    failed: (alert, { onclose }) => (
      <Dialog title="Pair a phone" onClose={onclose}>
        {alert}
      </Dialog>
    ),
  },
);
