import type { UnexportedEntry } from '../../store/export-marks.ts';
import { getStore } from '../../store/store.ts';
import { stopAllBackups } from '../damaged-device.ts';
import { deleteVoiceStore } from '../media/voice-store.ts';
import { loadUnsent, type Unsent } from '../sync/phones/unsent-results.ts';

export interface DeviceLosses {
  /** What no other device has any of. */
  readonly entries: readonly UnexportedEntry[];
  /** How many of them are assessments under way, which can't be exported. */
  readonly unfinished: number;
  readonly unsent: Unsent;
}

export async function loadDeviceLosses(): Promise<DeviceLosses> {
  const [entries, unsent] = await Promise.all([
    getStore().listUnexported({ isOnlyHere: true }),
    loadUnsent(),
  ]);
  return { entries, unfinished: entries.length - unsent.onlyHere, unsent };
}

/** The voice recordings and the backups' settings. Never fails. */
export async function eraseSmallDatabases(): Promise<void> {
  await Promise.allSettled([deleteVoiceStore(), stopAllBackups()]);
}
