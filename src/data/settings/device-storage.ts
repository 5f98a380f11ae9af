import { stopAllBackups } from '../damaged-device.ts';
import { deleteVoiceStore } from '../media/voice-store.ts';

/** The voice recordings and the backups' settings. Never fails. */
export async function eraseSmallDatabases(): Promise<void> {
  await Promise.allSettled([deleteVoiceStore(), stopAllBackups()]);
}
