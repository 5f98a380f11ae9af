import type { UnexportedEntry } from '../../store/export-marks.ts';
import { getStore } from '../../store/store.ts';
import { stopAllBackups } from '../damaged-device.ts';
import { deleteVoiceStore } from '../media/voice-store.ts';

/** A deletion that waits behind an earlier one is never told that it is blocked. */
const SMALL_DATABASES_MS = 5000;

/** Null stands for what the browser cannot tell. */
export interface StorageState {
  readonly isProtected: boolean | null;
  readonly estimate: { readonly usage: number; readonly quota: number } | null;
  readonly unexported: number;
}

export async function loadStorageState(): Promise<StorageState> {
  const store = getStore();
  const [isProtected, estimate, unexported] = await Promise.all([
    store.isPersisted().catch(() => null),
    store.storageEstimate().catch(() => null),
    store.unexportedCount(),
  ]);
  return { isProtected, estimate, unexported };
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
