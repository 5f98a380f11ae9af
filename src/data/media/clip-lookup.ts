import { isShipped, RECORDED_WORDS } from '../../content/media/shipped-clips.ts';
import { shortPhonemeAudioPath } from '../../rules/course/words/phoneme-audio.ts';
import { wordAudioPath } from '../../rules/course/words/trap-drills.ts';
import {
  isSingleWord,
  normaliseSpokenText,
  PACKED_CLIPS,
  packedClipPath,
} from '../../rules/media/audio/spoken-text.ts';
import { fetchSound } from './fetch-sound.ts';
import { playableSound } from './playable-sound.ts';
import { fetchPackOf, hasPackedClip, packedClipUrl } from './speech-packs.ts';
import type { VoiceClip } from './voice-store.ts';

/** Misses are kept a while: a file out of reach is asked for once, not at every tap. */
const fileUrls = new Map<string, Promise<string | null>>();
/** A weak line fails and recovers without an event. */
const MISS_KEPT_MS = 10_000;
const recordingUrls = new Map<string, { recorded_at: string; url: string }>();

// The line is back, or the offline copy is complete: what was out of reach may be there now.
addEventListener('online', forgetMisses);
navigator.serviceWorker?.addEventListener('controllerchange', forgetMisses);

/**
 * A playable address of a clip: the teacher's recording, else what ships. Never fails.
 * `short` prefers the short file of a letter sound to the long one; a recording wins over both.
 */
export async function resolveClip(path: string, short = false): Promise<string | null> {
  return (
    (await recordingUrl(path)) ??
    (short ? await fileUrl(shortPhonemeAudioPath(path)) : null) ??
    (await fileUrl(path))
  );
}

/** The path of the clip that says a word or a sentence; null when there is none. */
export async function clipPathForText(text: string): Promise<string | null> {
  const spoken = normaliseSpokenText(text);
  if (isSingleWord(spoken)) {
    const own = wordAudioPath(spoken);
    if (RECORDED_WORDS.has(spoken) || (await recordingOf(own))) return own;
  }
  const packed = packedClipPath(spoken);
  return (await hasPackedClip(packed)) ? packed : null;
}

/** A clip's pack is ten times as long as the clip: on a slow line, a tap would wait for it in silence. */
export async function fetchSpeechAhead(text: string | null): Promise<void> {
  const path = text && (await clipPathForText(text));
  if (path) await fetchPackOf(path);
}

/** Asks the database every time: another window may have recorded or removed the clip. */
async function recordingOf(path: string): Promise<VoiceClip | null> {
  try {
    const { getClip } = await import('./voice-store.ts');
    return await getClip(path);
  } catch {
    return null;
  }
}

async function recordingUrl(path: string): Promise<string | null> {
  const clip = await recordingOf(path);
  if (!clip) return null;
  const known = recordingUrls.get(path);
  if (known?.recorded_at === clip.recorded_at) return known.url;
  if (known) URL.revokeObjectURL(known.url);
  const url = URL.createObjectURL(new Blob([clip.wav], { type: 'audio/wav' }));
  recordingUrls.set(path, { recorded_at: clip.recorded_at, url });
  return url;
}

function fileUrl(path: string): Promise<string | null> {
  const known = fileUrls.get(path);
  if (known) return known;
  const url = loadFileUrl(path);
  fileUrls.set(path, url);
  void url.then(found => found ?? setTimeout(forgetMisses, MISS_KEPT_MS));
  return url;
}

function forgetMisses(): void {
  for (const [path, url] of fileUrls) {
    void url.then(found => found ?? fileUrls.delete(path));
  }
}

async function loadFileUrl(path: string): Promise<string | null> {
  if (path.startsWith(PACKED_CLIPS)) return packedClipUrl(path);
  // On a line without an answer, asking for a missing file would hold up the beep for seconds.
  if (!isShipped(path)) return null;
  const sound = await fetchSound(path);
  return sound && URL.createObjectURL(await playableSound(sound));
}
