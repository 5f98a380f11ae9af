import { zipSync } from 'fflate';
import { expect, test } from 'vitest';
import { type Bytes, utf8Bytes, utf8Text } from './bytes.ts';
import { zipEntries } from './zip-entries.ts';

const WORDS = 'The goat eats a hat. '.repeat(5000);
const archive = () =>
  zipSync({
    mimetype: [utf8Bytes('stored'), { level: 0 }],
    'ụlọ/page': utf8Bytes(WORDS),
    empty: new Uint8Array(),
  }) as Bytes;

test('stored, compressed and empty files come back under their paths', () => {
  const entries = [...zipEntries(archive(), 200_000)!].map(([path, bytes]) => [
    path,
    utf8Text(bytes),
  ]);
  expect(entries).toEqual([
    ['mimetype', 'stored'],
    ['ụlọ/page', WORDS],
    ['empty', ''],
  ]);
});

test.each<[string, (zip: Bytes) => Bytes]>([
  ['empty', () => new Uint8Array()],
  ['no archive', () => utf8Bytes(WORDS)],
  ['cut off', zip => zip.slice(0, -30)],
  ['changed in one byte', zip => zip.fill(0, 40, 41)],
])('a file that is %s is refused', (_what, spoil) => {
  expect(zipEntries(spoil(archive()), 200_000)).toBeNull();
});

test('an archive is refused that unpacks to too much, also when it lies about its size', () => {
  expect(zipEntries(archive(), 100_000)).toBeNull();
  const bomb = zipSync({ zeros: new Uint8Array(5_000_000) }) as Bytes;
  const view = new DataView(bomb.buffer);
  view.setUint32(view.getUint32(bomb.length - 6, true) + 24, 10_000, true);
  expect(zipEntries(bomb, 100_000)).toBeNull();
});
