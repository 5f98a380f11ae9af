import type { UnexportedEntry } from '../../store/export-marks.ts';
import { getStore } from '../../store/store.ts';
import { stopAllBackups } from '../damaged-device.ts';
import { deleteVoiceStore } from '../media/voice-store.ts';
import { loadStorageSpace, type StorageSpace } from '../storage-space.ts';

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

/** The voice recordings and the backups' settings. Never fails. */
export async function eraseSmallDatabases(): Promise<void> {
  await Promise.allSettled([deleteVoiceStore(), stopAllBackups()]);
}
