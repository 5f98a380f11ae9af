/*
 * Checks how a page's text is cut at its glossed words.
 */
import { expect, test } from 'vitest';
import { glossTokens } from './gloss-tokens.ts';

test('a gloss opens on its whole word in any case, and the longer one takes the text', () => {
  // The numbers in the result are places in this list. ` red mat ` is trimmed before matching, and
  // the blank entry is dropped without shifting the others.
  const glosses = [{ word: 'sun' }, { word: 'red' }, { word: ' red mat ' }, { word: ' ' }];
  const tokens = glossTokens('Sunny sat on the red mat. Red sun!', glosses);
  expect(tokens.map(({ text, gloss }) => (gloss === null ? text : `[${gloss} ${text}]`))).toEqual([
    'Sunny sat on the ',
    '[2 red mat]',
    '. ',
    '[1 Red]',
    ' ',
    '[0 sun]',
    '!',
  ]);
});
