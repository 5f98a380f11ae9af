import { sleep } from '../../base/sleep.ts';
import { clipPathForText, resolveClip } from '../../data/media/clip-lookup.ts';
import type { Phoneme } from '../../rules/course/words/phonemes.ts';
import { placeholderTone, toneWav } from '../../rules/media/audio/placeholder-tone.ts';
import { soundElement } from './sound-elements.ts';
import { fireSpeechEvent } from './speech-event.ts';
import { wavAddress } from './synth-sound.ts';

export type PhonemeSource = 'RECORDING' | 'PLACEHOLDER';

/** One clip plays in a window at a time: a new one pauses this. */
let current: HTMLAudioElement | null = null;
const toneUrls = new Map<string, string>();

/** Whether the clip was found and has started. */
export async function playClip(path: string): Promise<boolean> {
  const url = await resolveClip(path);
  return url !== null && start(url).started;
}

/** Says a word or a sentence, if there is a clip of it. */
export async function speakText(text: string): Promise<boolean> {
  const path = await clipPathForText(text);
  return path !== null && playClip(path);
}

/** Plays a letter sound, or a beep where it has no clip. `index` is its place in `PHONEMES`. */
export async function playPhoneme(
  entry: Phoneme,
  index: number,
  { short = false }: { short?: boolean } = {},
): Promise<PhonemeSource> {
  const url = await resolveClip(entry.audio_asset_path, short);
  if (url !== null) {
    const { audio, started } = start(url);
    // A start also fails when the next tap has paused the clip; a beep would cut that tap's sound off.
    if ((await started) || audio !== current) return 'RECORDING';
  }
  await playPlaceholderTone(entry, index);
  return 'PLACEHOLDER';
}

/** What `playPhoneme` would play. */
export async function phonemeClipStatus(entry: Phoneme): Promise<PhonemeSource> {
  return (await resolveClip(entry.audio_asset_path)) ? 'RECORDING' : 'PLACEHOLDER';
}

export function playPlaceholderTone(entry: Phoneme, index: number): Promise<boolean> {
  const key = `${entry.sound_type} ${index}`;
  let url = toneUrls.get(key);
  if (!url) {
    url = wavAddress(toneWav(placeholderTone(entry, index)));
    toneUrls.set(key, url);
  }
  return start(url).started;
}

/** Whether all clips played to their end. With one missing none plays; any other clip ends the sequence. */
export async function playClipSequence(paths: readonly string[], gapMs = 400): Promise<boolean> {
  const urls = await Promise.all(paths.map(path => resolveClip(path)));
  if (!urls.every(url => url !== null)) return false;
  let previous: HTMLAudioElement | undefined;
  for (const url of urls) {
    if (previous) {
      await sleep(gapMs);
      if (previous !== current) return false;
    }
    const { audio, started } = start(url);
    const ended = endOf(audio);
    if (!(await started) || !(await ended)) return false;
    previous = audio;
  }
  return true;
}

/** Ends what is being said, as its page is left. */
export function stopSpeech(): void {
  const said = current;
  current = null;
  said?.pause();
}

function start(url: string): { audio: HTMLAudioElement; started: Promise<boolean> } {
  fireSpeechEvent();
  current?.pause();
  const audio = soundElement(url);
  current = audio;
  const started = audio.play().then(
    () => true,
    () => false,
  );
  return { audio, started };
}

function endOf(audio: HTMLAudioElement): Promise<boolean> {
  return new Promise(resolve => {
    audio.onended = () => resolve(true);
    audio.onerror = () => resolve(false);
    // A clip that reaches its end pauses first.
    audio.onpause = () => resolve(audio === current);
  });
}
