import type { PhonePack } from '../../../rules/devices/packs/phone-packs.ts';
import { withNamedLock } from '../../../store/named-lock.ts';
import { getStore } from '../../../store/store.ts';

const SCANNED_PACKS = 'scanned_packs';

/** Sealed like one that waits on the connection helper. */
interface ScannedPack extends PhonePack {
  readonly text: string;
}

export async function scannedPacks(): Promise<readonly ScannedPack[]> {
  return ((await getStore().meta(SCANNED_PACKS)) as ScannedPack[] | undefined) ?? [];
}

export function keepScannedPack(id: string, text: string): Promise<void> {
  const pack = { id, bytes: text.length, at: getStore().nowIso(), text };
  return changePacks(packs => [...packs.filter(each => each.id !== id), pack]);
}

export function forgetScannedPack(id: string): Promise<void> {
  return changePacks(packs => packs.filter(pack => pack.id !== id));
}

/** Another window may be merging one. */
function changePacks(change: (packs: readonly ScannedPack[]) => readonly ScannedPack[]) {
  return withNamedLock(SCANNED_PACKS, async () => {
    await getStore().setMeta(SCANNED_PACKS, change(await scannedPacks()));
  });
}
