/*
 * Checks how text from book files is decoded, repaired, cleaned and counted.
 */
import { expect, test } from 'vitest';
import { cleanText, decodeEntities, repairMojibake, wordCount } from './book-text.ts';

test('references are decoded once, and unknown or impossible ones stay', () => {
  // "&AMP;lt;" ends as "&lt;", since a decoded sign is not read again.
  expect(decodeEntities('&#65;&#x42;&#X43;&#010;&AMP;lt; &Eacute;&EACUTE; a&shy;b')).toBe(
    'ABC\n&lt; Éé ab',
  );
  // 1114112 is one past the last code point, and "constructor" is no own key of the table.
  const untouched = '&#0; &#1114112; &alpha; &constructor;';
  expect(decodeEntities(untouched)).toBe(untouched);
});

test.each([
  ['donâ€™t', 'don’t'],
  ['â€œGo!â€\u009d', '“Go!”'],
  ['cafÃ© Ã‘ á»¥', 'café Ñ ụ'],
  ['“CAFÉ” JOSÉ’S', '“CAFÉ” JOSÉ’S'],
  ['“A café…”', '“A café…”'],
  ['é© stays', 'é© stays'],
])('%s reads %s', (text, repaired) => {
  expect(repairMojibake(text)).toBe(repaired);
});

test('invisible characters go, and an apostrophe stays inside its word', () => {
  expect(cleanText('\ufeff go\0at\u00ads\u200b \u00a0\n run ')).toBe('goats run');
  expect(wordCount('Ada didn’t see 3 well-fed goats.')).toBe(6);
});
