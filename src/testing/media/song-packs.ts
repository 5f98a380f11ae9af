import { type Bytes, utf8Bytes } from '../../base/bytes.ts';
import { sha256Hex } from '../../base/sha256.ts';
import type { PackEntry } from '../../rules/media/songs/pack-index.ts';

export interface TestPack {
  readonly entries: PackEntry[];
  /** By name, the song list among them. */
  readonly files: Map<string, Bytes>;
}

/** A pack of these sounds. Its files play only when `recording` gives real sound. */
export async function aSongPack(
  sounds: readonly string[],
  recording: (sound: string) => Bytes = sound => utf8Bytes(`song of ${sound}`),
): Promise<TestPack> {
  const files = new Map<string, Bytes>();
  const entries: PackEntry[] = [];
  for (const sound_id of sounds) {
    const [file, content] = [`song-${sound_id}.opus`, recording(sound_id)];
    files.set(file, content);
    const sha256 = await sha256Hex(content);
    entries.push({ sound_id, file, bytes: content.length, sha256, seconds: 20 });
  }
  const index = { format: 'qv-songs/1', version: '1', generated_at: '2026', videos: entries };
  files.set('songs.json', utf8Bytes(JSON.stringify(index)));
  return { entries, files };
}

/** The pack as a folder picker gives it. */
export function pickedFolder({ files }: TestPack): File[] {
  return [...files].map(([name, content]) =>
    Object.defineProperty(new File([content], name), 'webkitRelativePath', {
      value: `stick/video-pack/${name}`,
    }),
  );
}
