import type { Bytes } from '../../base/bytes.ts';
import type { VoiceClip } from '../../data/media/voice-store.ts';
import { recordingFileName } from '../../rules/media/recordings/recording-items.ts';

/** The recordings as WAV files, in the folders that the shipped clips lie in. */
export async function recordingsZip(clips: readonly VoiceClip[], now: Date): Promise<File> {
  const { zipSync } = await import('fflate');
  const files = Object.fromEntries(clips.map(clip => [recordingFileName(clip.path), clip.wav]));
  const name = `voice-recordings-${now.toISOString().slice(0, 10)}.zip`;
  return new File([zipSync(files, { level: 6 }) as Bytes], name, { type: 'application/zip' });
}
