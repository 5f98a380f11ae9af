import { readFile } from 'node:fs/promises';
import { atLevel, faded, secondsOf, VOICE_DB } from '../level.ts';
import type { Sound } from '../opus.ts';
import { inScratchFolder, run } from '../programs.ts';
import { forTheVoice } from './pronunciation.ts';

const RATE = 16_000;
const WAV_HEADER_BYTES = 44;
const WINDOW = RATE / 100;
/** Low enough to keep a weak f or th at either end of a word. */
const SILENCE = 0.003;
const LONGEST_PAUSE_SEC = 0.4;
const HURRIED_PAUSE_SEC = 0.22;
/** In percent of the voice's own pace. Beyond it a child no longer follows. */
const FASTEST = 170;

/** A word or sentence in the built-in voice, without silence at its ends. */
export async function speak(text: string, speed = 100): Promise<Sound> {
  const wav = await inScratchFolder(async folder => {
    const markup = `<volume level="60"><speed level="${speed}">${forTheVoice(text)}</speed></volume>`;
    await run('pico2wave', ['-l', 'en-GB', '-w', `${folder}/said.wav`, markup]);
    return readFile(`${folder}/said.wav`);
  });
  const said = new Float32Array((wav.length - WAV_HEADER_BYTES) / 2).map(
    (_, i) => wav.readInt16LE(WAV_HEADER_BYTES + 2 * i) / 32768,
  );
  const samples = withoutSilence(said, speed > 100 ? HURRIED_PAUSE_SEC : LONGEST_PAUSE_SEC);
  if (samples.length === 0) throw new Error(`The voice says nothing for "${text}".`);
  return atLevel(faded({ samples, rate: RATE }, 0.004, 0.01), VOICE_DB);
}

/** Spoken as slowly as the time allows. */
export async function speakWithin(text: string, seconds: number): Promise<Sound> {
  for (let speed = 100; speed <= FASTEST; speed += 4) {
    const sound = await speak(text, speed);
    if (secondsOf(sound) <= seconds) return sound;
  }
  throw new Error(`"${text}" cannot be said in ${seconds} s.`);
}

function withoutSilence(samples: Float32Array, longestPauseSec: number): Float32Array {
  const kept: Float32Array[] = [];
  let pause: Float32Array[] = [];
  for (let from = 0; from < samples.length; from += WINDOW) {
    const window = samples.subarray(from, from + WINDOW);
    if (window.every(sample => Math.abs(sample) < SILENCE)) {
      pause.push(window);
      continue;
    }
    // Out of the middle, so that the fading of one word and the onset of the next stay.
    const allowed = Math.round((longestPauseSec * RATE) / WINDOW);
    pause.splice(allowed >> 1, pause.length - allowed);
    kept.push(...(kept.length > 0 ? pause : pause.slice(-1)), window);
    pause = [];
  }
  if (kept.length > 0) kept.push(...pause.slice(0, 1));
  const joined = new Float32Array(kept.length * WINDOW);
  for (const [i, window] of kept.entries()) joined.set(window, i * WINDOW);
  return joined;
}
