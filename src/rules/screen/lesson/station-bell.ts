/*
 * Builds the station bell from sine waves and decides when it rings. synthBell sums the strikes
 * through ringAfter, fades the end, then scales the whole wave so that its loudest sample is PEAK.
 */
import type { Bytes } from '../../../base/bytes.ts';
import { encodeWav } from '../../../base/wav.ts';
import type { StationsState } from '../../lessons/clocks/station-clock.ts';

const SECONDS = 2.4;
const STRIKES_SEC = [0, 0.6];
const ATTACK_SEC = 0.005;
const FADE_SEC = 0.4;
const PEAK = 0.6;

/**
 * Higher tones are weaker and die away sooner; the lowest falls to about 37% after 0.5 s.
 */
const PARTIALS = [
  { hertz: 880, amplitude: 1, decay_sec: 0.5 },
  { hertz: 1760, amplitude: 0.45, decay_sec: 0.28 },
  { hertz: 2637, amplitude: 0.25, decay_sec: 0.16 },
];

/** The groups have moved on, or the last station has ended. Starting again is silent. */
export function callsForBell(before: StationsState, after: StationsState): boolean {
  // The second half rings only on entering DONE, so a clock that stays DONE is silent.
  return after.rotation > before.rotation || (after.clock === 'DONE' && before.clock !== 'DONE');
}

/** A hand bell struck twice, as a WAV file. */
export function synthBell(rate = 22_050): Bytes {
  const wave = Float64Array.from({ length: Math.round(SECONDS * rate) }, (_, sample) => {
    const t = sample / rate;
    const heard = STRIKES_SEC.reduce((sum, strike) => sum + ringAfter(t - strike), 0);
    // Full volume until 2.0 s, half at 2.2 s, then down to zero, so the end does not click.
    return heard * Math.min(1, (SECONDS - t) / FADE_SEC);
  });
  const loudest = wave.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
  return encodeWav(
    wave.map(value => (value * PEAK) / loudest),
    rate,
  );
}

function ringAfter(seconds: number): number {
  // A strike still to come adds nothing; at 0.3 s the one at 0.6 s gives 0.
  if (seconds < 0) return 0;
  const tone = PARTIALS.reduce(
    (sum, { hertz, amplitude, decay_sec }) =>
      sum + amplitude * Math.exp(-seconds / decay_sec) * Math.sin(2 * Math.PI * hertz * seconds),
    0,
  );
  // Rises from zero over 5 ms, which avoids a click at the strike.
  return Math.min(1, seconds / ATTACK_SEC) * tone;
}
