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

export async function listClipPaths(): Promise<string[]> {
  const paths = await database.useExisting(db => db.getAllKeys('clips'));
  return (paths ?? []).map(String);
}

/** Strict, as it exists nowhere else: when it counts as recorded, a power cut must not take it. */
export async function putClip(clip: VoiceClip): Promise<void> {
  await database.change(async db => {
    const { store, done } = db.transaction('clips', 'readwrite', { durability: 'strict' });
    await Promise.all([store.put(clip), done]);
  });
}

export async function deleteClip(path: string): Promise<void> {
  await database.changeExisting(db => db.delete('clips', path));
}

/** Fails after some seconds when another window does not let go of the database. */
export function deleteVoiceStore(): Promise<void> {
  return database.delete();
}
