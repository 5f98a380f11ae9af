/*
 * Fetches the newest pack in one action and hands its text to `onPack`. `getting` holds the busy
 * state and the failure, `hasArrived` whether the last attempt brought a pack.
 */
import { useSignal } from '@preact/signals';
import { getNewestPack } from '../../data/devices/direct-transfer.ts';
import { nativeRequest } from '../../data/devices/native-request.ts';
import { takeLaptopBase } from '../../shell/phones/take-laptop-base.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { useAction } from '../../ui/use-action.ts';
import { GetFromLaptop, GOT_TEXT } from './GetFromLaptop.tsx';

/** `BridgeGet` for the native shell, which calls the helper itself. */
export function DirectGet({ onPack }: { onPack: (packText: string) => void }) {
  const hasArrived = useSignal(false);
  const getting = useAction();

  const get = (address: string) =>
    getting.run(null, async () => {
      // Cleared first, or an attempt that fails after a good one would show its problem beside the
      // old notice.
      hasArrived.value = false;
      const pack = await getNewestPack(nativeRequest, takeLaptopBase(address));
      // A failure comes back as a value here. Throwing it passes the reason to `useAction`, and
      // `onPack` is not called.
      if (!pack.ok) throw new Error(pack.reason);
      hasArrived.value = true;
      onPack(pack.text);
    });

  return (
    <GetFromLaptop
      testid="direct-get"
      button={getting.isBusy ? 'Getting…' : 'Get from laptop'}
      busy={getting.isBusy}
      onGet={get}
    >
      <Notice text={hasArrived.value ? GOT_TEXT : null} data-testid="bridge-got" />
      {getting.failure && (
        <Alert tone="alert" data-testid="bridge-get-problem">
          {getting.failure}
        </Alert>
      )}
    </GetFromLaptop>
  );
}
