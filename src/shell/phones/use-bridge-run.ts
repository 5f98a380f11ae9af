import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import type { BridgeRun, BridgeSetting, BridgeView } from '../../data/devices/popups/bridge-run.ts';
import { HelperPopup } from '../../data/devices/popups/helper-popup.ts';
import { parseHelperAddress } from '../../rules/devices/helper/helper-address.ts';
import { storedHelperAddress } from './helper-address.ts';

const ADDRESS_TEXT =
  "Type the helper address from the laptop's helper window, for example address:8765.";

/** One transfer at a time through the helper's page; it ends when the component goes. */
export function useBridgeRun(makeRun: (setting: BridgeSetting) => BridgeRun) {
  const run = useRef<BridgeRun | null>(null);
  const view = useSignal<BridgeView | null>(null);
  const addressError = useSignal<string | null>(null);
  useEffect(() => () => run.current?.end(), []);

  /** To be called within the tap, before any waiting: phones block a window that opens later. */
  function start(typedAddress: string): void {
    run.current?.end();
    view.value = null;
    const base = parseHelperAddress(typedAddress);
    addressError.value = base ? null : ADDRESS_TEXT;
    if (!base) return;
    storedHelperAddress.write(typedAddress.trim());
    run.current = makeRun({
      popup: new HelperPopup(base),
      appOrigin: location.origin,
      onView: next => {
        view.value = next;
      },
    });
    run.current.start();
  }

  return { start, view: view.value, addressError: addressError.value };
}
