/*
 * Checks how untrusted channel data becomes a message or null, and how a position becomes a
 * playing time.
 */
import { expect, test } from 'vitest';
import { parseMusicChannelMessage, trackTimeAt } from './music-message.ts';

const from = 'window-1';
const pos = { start: 1000, dur: 10, loop: true };
const play = { t: 'PLAY', from, id: 'calm' };

// A bad pos is dropped but the PLAY survives; toStrictEqual also refuses a pos left as undefined.
test.each([
  [
    { t: 'STOP', from, id: 'other' },
    { t: 'STOP', from },
  ],
  [
    { ...play, pos },
    { ...play, pos },
  ],
  [{ ...play, pos: { ...pos, dur: 0 } }, play],
  [{ ...play, pos: { ...pos, start: Number.NaN } }, play],
  [
    { ...play, t: 'SEEK', at: -3 },
    { ...play, t: 'SEEK', at: 0 },
  ],
  [{ ...play, t: 'SEEK', at: '3' }, null],
  [{ ...play, id: 'other' }, null],
  [{ ...play, t: 'PAUSE' }, null],
  [{ t: 'STOP', from: '' }, null],
  [null, null],
])('%j is taken as %j', (data, message) => {
  expect(parseMusicChannelMessage(data, ['calm'])).toStrictEqual(message);
});

// From 1000 to 24000 ms are 23 s: a loop of 10 s stands at 3.
test('a loop goes round, a song stays at its end, and neither begins before 0', () => {
  expect(trackTimeAt(pos, 24_000)).toBe(3);
  expect(trackTimeAt({ ...pos, loop: false }, 24_000)).toBe(10);
  expect(trackTimeAt(pos, 0)).toBe(0);
});
