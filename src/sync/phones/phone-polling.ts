import { InboxPoller } from '../../data/sync/phones/inbox-poller.ts';
import {
  forgetScannedPack,
  keepScannedPack,
  scannedPacks,
} from '../../data/sync/phones/scanned-packs.ts';
import type { TextResult } from '../../rules/devices/packs/pack-text.ts';
import type { PhonePack } from '../../rules/devices/packs/phone-packs.ts';
import { setPhonePacks } from '../../shell/background/phones-banner.ts';

let onHelper: readonly PhonePack[] = [];
let scanned: readonly PhonePack[] = [];

/** One for the whole window: the banner, the import page and the automatic merge see the same list. */
const poller = new InboxPoller(packs => {
  onHelper = packs;
  showPacks();
});

export const showPacks = () => setPhonePacks([...scanned, ...onHelper]);

export function startPhonePolling(): () => void {
  readScanned().catch(error => console.error('Could not read what was scanned', error));
  return poller.start();
}

export const checkNow = () => poller.checkNow();
export const foundHelper = () => poller.base;

export async function fetchPack(id: string): Promise<TextResult> {
  if (!isScanned(id)) return poller.fetchPack(id);
  const pack = (await readScanned()).find(each => each.id === id);
  return pack
    ? { ok: true, text: pack.text }
    : { ok: false, reason: 'Another window has merged or discarded it.' };
}

export async function deletePack(id: string): Promise<boolean> {
  if (!isScanned(id)) return poller.deletePack(id);
  try {
    await forgetScannedPack(id);
    await readScanned();
    return true;
  } catch (error) {
    console.error('Could not remove what was scanned', error);
    return false;
  }
}

/**
 * What was scanned waits like a pack on the helper, until it is merged or discarded: the phone takes it for sent as
 * soon as the last code is read, and a lock or an empty battery ends the preview. `showPacks` then tells the pages.
 */
export async function keepScanned(id: string, packText: string): Promise<void> {
  await keepScannedPack(id, packText);
  scanned = await scannedPacks();
}

const isScanned = (id: string) => scanned.some(pack => pack.id === id);

async function readScanned() {
  const packs = await scannedPacks();
  if (packs.length + scanned.length > 0) {
    scanned = packs;
    showPacks();
  }
  return packs;
}
