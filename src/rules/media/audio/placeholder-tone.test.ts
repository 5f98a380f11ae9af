import { expect, test } from 'vitest';
import { placeholderTone, toneWav } from './placeholder-tone.ts';

test('the tones climb one octave and begin again, in both directions', () => {
  // Index -1 wraps to 11 semitones: 330 × 2^(11/12) rounds to 623.
  const pitches = [-1, 0, 1, 4, 11, 12].map(i => placeholderTone({ sound_type: 'VOWEL' }, i));
  expect(pitches.map(tone => tone.frequency)).toEqual([623, 330, 350, 416, 623, 330]);
});

test('the beep of a short sound fades in and out', () => {
  const wav = toneWav(placeholderTone({ sound_type: 'BOUNCY' }, 0));
  // 0.12 s at 16,000 Hz is 1,920 samples of two bytes, plus a 44-byte header.
  expect(wav).toHaveLength(3884);
  const levels = Array.from(new Int16Array(wav.buffer, 44), Math.abs);
  expect([levels[0], levels.at(-1)]).toEqual([0, 0]);
  expect(Math.max(...levels)).toBe(9830);
  expect(Math.max(...levels.slice(0, 80), ...levels.slice(-80))).toBeLessThan(9830 / 2);
});
