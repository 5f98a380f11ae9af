import type { Bytes } from '../../../base/bytes.ts';
import { encodeWav } from '../../../base/wav.ts';
import type { Phoneme, SoundType } from '../../course/words/phonemes.ts';

/** The beep that tells the adult to say a sound herself, because there is no clip of it. */
export interface PlaceholderTone {
  readonly frequency: number;
  readonly duration_sec: number;
}

const SAMPLE_RATE = 16_000;
const LOUDNESS = 0.3;
/** 10 ms at both ends; without it the tone clicks. */
const FADE_SAMPLES = 160;
const SECONDS: Record<SoundType, number> = { STRETCHABLE: 0.9, VOWEL: 0.45, BOUNCY: 0.12 };

/** Neighbours in the catalogue lie a semitone apart; the tone lasts as long as the sound would. */
export function placeholderTone(
  entry: Pick<Phoneme, 'sound_type'>,
  index: number,
): PlaceholderTone {
  const semitones = ((index % 12) + 12) % 12;
  return {
    frequency: Math.round(330 * 2 ** (semitones / 12)),
    duration_sec: SECONDS[entry.sound_type],
  };
}

export function toneWav({ frequency, duration_sec }: PlaceholderTone): Bytes {
  const length = Math.round(duration_sec * SAMPLE_RATE);
  const fade = Math.min(FADE_SAMPLES, Math.floor(length / 2));
  const samples = Float64Array.from({ length }, (_, i) => {
    const envelope = Math.min(1, i / fade, (length - 1 - i) / fade);
    return LOUDNESS * Math.sin((2 * Math.PI * frequency * i) / SAMPLE_RATE) * envelope;
  });
  return encodeWav(samples, SAMPLE_RATE);
}
