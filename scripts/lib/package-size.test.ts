/*
 * Checks the size report at its limit: five files fill the 35 MB exactly while the pictures, 10 +
 * 6 = 16 MB, exceed their 15.
 */
import { expect, test } from 'vitest';
import { packageSize } from './package-size.mjs';

const file = (url: string, mb: number) => ({ url, size: mb * 1_000_000 });

test('one share may run over, the whole package may not', () => {
  const files = [
    file('assets/market-Bx1.svg', 10),
    file('book-art/sa-f1-l01.json', 6),
    file('audio/tts/pack-1.bin', 9),
    file('motion/m.webm', 1),
    file('assets/index-Cd2.js', 9),
  ];
  expect(packageSize(files)).toEqual({
    text: [
      'Offline package, 5 files: 35.0 of 35 MB',
      '  pictures: 16.0 of 15 MB (more than its share)',
      '  sounds and clips: 10.0 of 11 MB',
      '  all else: 9.0 of 9 MB',
    ].join('\n'),
    isTooLarge: false,
  });
  // The limit itself still passes; one byte more does not, though the rounded text would still say
  // 35.0.
  expect(packageSize([...files, { url: 'index.html', size: 1 }]).isTooLarge).toBe(true);
});
