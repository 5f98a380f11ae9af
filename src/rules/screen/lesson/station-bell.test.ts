/*
 * Checks the synthesised bell by its samples, and the moments it rings by stepping the real
 * station clock.
 */
import { expect, test } from 'vitest';
import { INITIAL_STATIONS, stepStationClock } from '../../lessons/clocks/station-clock.ts';
import { callsForBell, synthBell } from './station-bell.ts';

test('the bell is 2.4 s long, as loud as planned, and fades to silence', () => {
  const file = synthBell();
  // Skips the 44-byte WAV header and reads the rest as 16-bit samples.
  const samples = [...new Int16Array(file.buffer, 44)].map(Math.abs);
  // 2.4 s × 22,050 samples × 2 bytes = 105,840, plus 44 for the header.
  expect(file.length).toBe(105_884);
  // The planned peak is 0.6 of 32,767, which is 19,660.
  expect(samples.reduce((most, sample) => Math.max(most, sample))).toBe(19_660);
  expect(Math.max(...samples.slice(-20))).toBeLessThan(5);
});

test('it rings at each move and at the end, not for a pause or a new start', () => {
  let stations = INITIAL_STATIONS;
  const actions = ['GO', 'NEXT', 'GO', 'NEXT', 'NEXT', 'LONGER', 'RESET'] as const;
  // Each action steps the clock once, and the states before and after are compared.
  const rings = actions.map(action => {
    const before = stations;
    stations = stepStationClock(stations, action, 0);
    return callsForBell(before, stations);
  });
  expect(rings).toEqual([false, true, false, true, true, false, false]);
});
