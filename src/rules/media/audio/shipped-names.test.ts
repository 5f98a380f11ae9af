/*
 * Checks that files in a subfolder or another folder are left out and names come sorted.
 */
import { expect, test } from 'vitest';
import { shippedNames } from './shipped-names.ts';

test('a short clip alone does not make a sound count as shipped', () => {
  const files = ['phonemes/s.opus', 'phonemes/a.opus', 'phonemes/short/t.opus', 'words/at.opus'];
  expect(shippedNames(files, 'phonemes/', '.opus')).toEqual(['a', 's']);
});
