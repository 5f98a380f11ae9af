/*
 * Checks which data addresses decode to a type and bytes, and which give null.
 */
import { expect, it } from 'vitest';
import { decodeDataUrl } from './data-url.ts';

// A picture of no bytes is accepted, and missing padding is filled in.
it.each([
  ['data:image/webp;base64,', 'image/webp', []],
  ['data:image/png;base64,AQI=', 'image/png', [1, 2]],
  ['data:image/png;base64,AQI', 'image/png', [1, 2]],
])('%s holds a picture', (text, type, bytes) => {
  expect(decodeDataUrl(text)).toEqual({ type, bytes: Uint8Array.from(bytes) });
});

// At most two closing "=" are taken off, so "AQI===" keeps one and is refused.
it.each([
  'data:image/png;base64,AQ I',
  'data:image/png;base64,AQI===',
  'data:image/png,AQI=',
  'data:;base64,AQI=',
  'https://example.org/p.png',
])('%s holds none', text => {
  expect(decodeDataUrl(text)).toBeNull();
});
