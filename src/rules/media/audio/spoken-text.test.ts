/*
 * Checks that different spellings of a text lead to one clip path, and which texts count as a
 * single word.
 */
import { expect, test } from 'vitest';
import { normaliseSpokenText, packedClipKey, packedClipPath } from './spoken-text.ts';

const pathOf = (text: string) => packedClipPath(normaliseSpokenText(text));

test.each([
  ['Who is on this page?', 'audio/tts/s-00f1aa758f24ed.opus'],
  [' Who  is on\nthis page? ', 'audio/tts/s-00f1aa758f24ed.opus'],
  ['Zoo', 'audio/tts/w-zoo.opus'],
  ['don’t', "audio/tts/w-don't.opus"],
  ['see-saw', 'audio/tts/w-see-saw.opus'],
  ['O\u0323ka', 'audio/tts/w-%E1%BB%8Dka.opus'],
])('%j is kept as %s', (text, path) => {
  expect(pathOf(text)).toBe(path);
});

test.each(['Ada.', '', '10', "'tis", 'two words'])('%j is no single word', text => {
  // An `s-` key shows that the text was hashed: a full stop, digits, a leading apostrophe or a
  // space each rule out a word.
  expect(packedClipKey(pathOf(text))).toMatch(/^s-[0-9a-f]{14}$/);
});

test('curly and straight quotes give one clip', () => {
  expect(pathOf('“It’s ‘hot’,” said Ada.')).toBe(pathOf(`"It's 'hot'," said Ada.`));
});
