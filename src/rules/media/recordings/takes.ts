import type { Bytes } from '../../../base/bytes.ts';
import { encodeWav } from '../../../base/wav.ts';
import type { RecordingKind } from './recording-items.ts';

/** What was said, ready to keep. */
export interface Take {
  readonly wav: Bytes;
  readonly seconds: number;
}

/** All levels are shares of full scale. */
const NOTHING_HEARD = 0.02;
const LEAST_LOUD = 0.006;
const LOUD_SHARE_OF_PEAK = 0.05;
const TARGET_RMS = 10 ** (-18 / 20);
const PEAK_CEILING = 10 ** (-1.5 / 20);

const WINDOW_SEC = 0.01;
const KEPT_BEFORE_SEC = 0.04;
const KEPT_AFTER_SEC = 0.08;
const LONG_SEC: Record<RecordingKind, number> = { SOUND: 1, WORD: 1.5, IGBO: 2 };
const VERY_SHORT_SEC = 0.2;

/** Null when nothing was heard. */
export function takeOf(samples: Float32Array, rate: number): Take | null {
  const said = trimSilence(samples, rate);
  return said && { wav: encodeWav(normaliseLoudness(said), rate), seconds: said.length / rate };
}

/** The samples without the silence at both ends; null when there is nothing else. */
export function trimSilence(samples: Float32Array, rate: number): Float32Array | null {
  const peak = peakOf(samples);
  if (peak < NOTHING_HEARD) return null;
  const threshold = Math.max(LEAST_LOUD, LOUD_SHARE_OF_PEAK * peak);
  const size = Math.max(1, Math.round(rate * WINDOW_SEC));
  const loud = Array.from(
    { length: Math.ceil(samples.length / size) },
    (_, i) => peakOf(samples.subarray(i * size, (i + 1) * size)) >= threshold,
  );
  // One loud window alone is a knock, or the click of the button.
  const isSpeech = (isLoud: boolean, i: number) => isLoud && (loud[i - 1] || loud[i + 1]);
  const first = loud.findIndex(isSpeech);
  if (first < 0) return null;
  return samples.subarray(
    Math.max(0, first * size - Math.round(rate * KEPT_BEFORE_SEC)),
    (loud.findLastIndex(isSpeech) + 1) * size + Math.round(rate * KEPT_AFTER_SEC),
  );
}

/** As loud as every other clip, as far as the peak allows. */
export function normaliseLoudness(samples: Float32Array): Float32Array {
  const peak = peakOf(samples);
  if (peak === 0) return samples;
  const rms = Math.sqrt(samples.reduce((sum, sample) => sum + sample ** 2, 0) / samples.length);
  const gain = Math.min(TARGET_RMS / rms, PEAK_CEILING / peak);
  return samples.map(sample => sample * gain);
}

export function lengthWarning(kind: RecordingKind, seconds: number): string | null {
  if (seconds > LONG_SEC[kind]) {
    return `${seconds.toFixed(1)} s is long. Listen to it, and record again if there is extra noise.`;
  }
  return seconds < VERY_SHORT_SEC ? 'Very short. Listen to it: the sound may be cut off.' : null;
}

function peakOf(samples: Float32Array): number {
  return samples.reduce((peak, sample) => Math.max(peak, Math.abs(sample)), 0);
}
