/*
 * Pins the exact text that a fingerprint is taken from, then compares its hash with Node's own
 * SHA-256.
 */
import { createHash } from 'node:crypto';
import { expect, test } from 'vitest';
import { storyFingerprint, storyFingerprintText } from './story-fingerprint.ts';

// `JSON.parse` makes "__proto__" an ordinary member; in an object literal it would set the
// prototype and not be written.
test.each<[object, string]>([
  [{ b: 1, a: 'x', content_sha256: 'any' }, '{"a":"x","b":1}'],
  [{ 9: 0, 10: 0, B: 0, a: 0 }, '{"10":0,"9":0,"B":0,"a":0}'],
  [
    { gone: undefined, list: [undefined, 1.5, { z: null, y: true }] },
    '{"list":[null,1.5,{"y":true,"z":null}]}',
  ],
  [{ text: 'ụ/"\n\u0001\ud800\u2028' }, '{"text":"ụ/\\"\\n\\u0001\\ud800\u2028"}'],
  [JSON.parse('{"__proto__":{"a":1}}'), '{"__proto__":{"a":1}}'],
])('every device writes %j alike', async (pack, written) => {
  const text = `{"images":{"a.png":"A","b.png":"B"},"pack":${written}}`;
  // Given in reverse, to show that the pictures are sorted as well.
  const images = { 'b.png': 'B', 'a.png': 'A' };
  expect(storyFingerprintText(pack, images)).toBe(text);
  expect(await storyFingerprint(pack, images)).toBe(
    createHash('sha256').update(text).digest('hex'),
  );
});
