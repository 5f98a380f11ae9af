import type { Bytes } from '../../../base/bytes.ts';
import { encodeWav } from '../../../base/wav.ts';

const SECONDS = 0.9;
const ATTACK_SECONDS = 0.004;
const DECAY_SECONDS = 0.18;
const VOLUME = 0.8;

const NOTES = [
  { start: 0, frequency: 784 },
  { start: 0.12, frequency: 988 },
  { start: 0.24, frequency: 1175 },
];

/** The three rising notes for a class star, as a WAV file; made here, so that no file is needed. */
export function synthChime(sampleRate = 22050): Bytes {
  const samples = Array.from({ length: Math.round(SECONDS * sampleRate) }, (_, k) => {
    const sum = NOTES.reduce(
      (heard, { start, frequency }) => heard + noteAt(frequency, k / sampleRate - start),
      0,
    );
    return (sum / NOTES.length) * VOLUME;
  });
  return encodeWav(samples, sampleRate);
}

function noteAt(frequency: number, seconds: number): number {
  if (seconds < 0) return 0;
  const loudness = Math.min(1, seconds / ATTACK_SECONDS) * Math.exp(-seconds / DECAY_SECONDS);
  return loudness * Math.sin(2 * Math.PI * frequency * seconds);
}
