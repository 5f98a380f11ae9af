import type { UnexportedEntry } from '../../store/export-marks.ts';
import { getStore } from '../../store/store.ts';
import { stopAllBackups } from '../damaged-device.ts';
import { deleteVoiceStore } from '../media/voice-store.ts';
import { loadStorageSpace, type StorageSpace } from '../storage-space.ts';

export interface StorageState extends StorageSpace {
  readonly unexported: number;
  /** The assessments under way, which can't be exported. */
  readonly unfinished: number;
}

export async function loadStorageState(): Promise<StorageState> {
  const store = getStore();
  const [space, all, unexported] = await Promise.all([
    loadStorageSpace(),
    store.unexportedCount(),
    store.unexportedCount({ isFinished: true }),
  ]);
  return { ...space, unexported, unfinished: all - unexported };
}

export interface DeviceLosses {
  readonly entries: readonly UnexportedEntry[];
  /** How many of them are assessments under way, which can't be exported. */
  readonly unfinished: number;
}

export async function loadDeviceLosses(): Promise<DeviceLosses> {
  const store = getStore();
  const [entries, finished] = await Promise.all([
    store.listUnexported(),
    store.unexportedCount({ isFinished: true }),
  ]);
  return { entries, unfinished: entries.length - finished };
}

/** The voice recordings and the backups' settings. Never fails. */
export async function eraseSmallDatabases(): Promise<void> {
  await Promise.allSettled([deleteVoiceStore(), stopAllBackups()]);
}
