import type { Bytes } from '../../base/bytes.ts';
import { SmallDatabase } from '../../store/small-database.ts';

export const VOICE_DB = 'qv-voice';

/** A teacher's recording. On this device it is played in place of the clip of the same path. */
export interface VoiceClip {
  readonly path: string;
  /** 16-bit mono PCM. */
  readonly wav: Bytes;
  readonly seconds: number;
  readonly recorded_at: string;
}

interface VoiceSchema {
  clips: { key: string; value: VoiceClip };
}

/** Exists only once something was recorded: reading never creates it. */
const database = new SmallDatabase<VoiceSchema>({
  name: VOICE_DB,
  version: 1,
  upgrade: db => {
    db.createObjectStore('clips', { keyPath: 'path' });
  },
});

export async function getClip(path: string): Promise<VoiceClip | null> {
  return (await database.useExisting(db => db.get('clips', path))) ?? null;
}

export async function listClips(): Promise<VoiceClip[]> {
  return (await database.useExisting(db => db.getAll('clips'))) ?? [];
}

export async function putClip(clip: VoiceClip): Promise<void> {
  await database.use(db => db.put('clips', clip));
}

export async function deleteClip(path: string): Promise<void> {
  await database.useExisting(db => db.delete('clips', path));
}

/** Fails after some seconds when another window does not let go of the database. */
export function deleteVoiceStore(): Promise<void> {
  return database.delete();
}
