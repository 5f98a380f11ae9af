import type { UnexportedEntry } from '../../store/export-marks.ts';
import { getStore } from '../../store/store.ts';
import { stopAllBackups } from '../damaged-device.ts';
import { deleteVoiceStore } from '../media/voice-store.ts';
import { loadStorageSpace, type StorageSpace } from '../storage-space.ts';

/** A deletion that waits behind an earlier one is never told that it is blocked. */
const SMALL_DATABASES_MS = 5000;

export interface StorageState extends StorageSpace {
  readonly unexported: number;
}

export async function loadStorageState(): Promise<StorageState> {
  const [space, unexported] = await Promise.all([loadStorageSpace(), getStore().unexportedCount()]);
  return { ...space, unexported };
}

export function loadUnexported(): Promise<UnexportedEntry[]> {
  return getStore().listUnexported();
}

/** The voice recordings and the backups' settings. Neither fails nor hangs: the club's records come next. */
export function eraseSmallDatabases(): Promise<unknown> {
  return new Promise(done => {
    const timer = setTimeout(done, SMALL_DATABASES_MS);
    void Promise.allSettled([deleteVoiceStore(), stopAllBackups()])
      .then(done)
      .then(() => clearTimeout(timer));
  });
}
