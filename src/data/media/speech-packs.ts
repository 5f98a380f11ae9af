import { PACKED_CLIPS, packedClipKey } from '../../rules/media/audio/spoken-text.ts';
import { fetchSound } from './fetch-sound.ts';
import { playableSound } from './playable-sound.ts';
import { sharedLoads } from './shared-loads.ts';

/** Where each clip lies in the packs. */
const loadIndex = sharedLoads(() => import('../../content/media/tts-index.ts').catch(() => null));
const loadPack = sharedLoads(name => fetchSound(PACKED_CLIPS + name));

/** Whether it can be told which clips there are: the list comes over the line, too. */
export async function isSpeechIndexLoaded(): Promise<boolean> {
  return (await loadIndex('all')) !== null;
}

export async function hasPackedClip(path: string): Promise<boolean> {
  return (await placeOf(path)) !== null;
}

export async function fetchPackOf(path: string): Promise<void> {
  const place = await placeOf(path);
  if (place) await loadPack(place.pack);
}

/** A new address of the clip, cut out of its pack. */
export async function packedClipUrl(path: string): Promise<string | null> {
  const place = await placeOf(path);
  const pack = place && (await loadPack(place.pack));
  if (!pack || pack.size < place.to) return null;
  const clip = pack.slice(place.from, place.to, 'audio/ogg');
  return URL.createObjectURL(await playableSound(clip));
}

async function placeOf(path: string) {
  const key = packedClipKey(path);
  if (key === null) return null;
  const loaded = await loadIndex('all');
  if (!loaded || !Object.hasOwn(loaded.TTS_INDEX, key)) return null;
  const [packNumber, offset, length] = loaded.TTS_INDEX[key]!;
  const pack = loaded.TTS_PACKS[packNumber];
  return pack === undefined ? null : { pack, from: offset, to: offset + length };
}
