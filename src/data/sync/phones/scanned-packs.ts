/*
 * Keeps scanned packs as one list under a single key in the store's meta records. Adding and
 * dropping both rewrite that list through the same helper, inside a store change.
 */
import type { PhonePack } from '../../../rules/devices/packs/phone-packs.ts';
import { changeMetaList } from '../../../store/meta-lists.ts';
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
  // A pack scanned again replaces its earlier copy and moves to the end, so an id stands in the
  // list once.
  return changePacks(packs => [...packs.filter(each => each.id !== id), pack]);
}

export function forgetScannedPack(id: string): Promise<void> {
  return changePacks(packs => packs.filter(pack => pack.id !== id));
}

function changePacks(change: (packs: readonly ScannedPack[]) => readonly ScannedPack[]) {
  return getStore().change(['meta'], tx => changeMetaList(tx, SCANNED_PACKS, change));
}
