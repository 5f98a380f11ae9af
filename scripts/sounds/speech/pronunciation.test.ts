/*
 * Checks how texts are rewritten for the voice and which ones are refused because a letter sound
 * stands alone in them.
 */
import { expect, test } from 'vitest';
import { canBeSaid, forTheVoice } from './pronunciation.ts';

// `read` gets its sounds only when it is the whole text; in a sentence, the words before it
// decide.
test.each([
  ['Obi’s hat', '<phoneme ph="\\"@_U.bi:z"/> hat'],
  ['read', '<phoneme ph="\\"r\\\\i:d"/>'],
  ['We read to you.', 'We read to you.'],
  ['Today we read to you.', 'Today we reed to you.'],
  ['They row.', 'They <phoneme ph="\\"r\\\\@_U"/>.'],
  ['“HONK!” I said.', 'honk! I said.'],
  ['tap · tin', 'tap, tin'],
  ['She hums ____ to him.', 'She hums blank to him.'],
])('%s is handed to the voice as %s', (text, markup) => {
  expect(forTheVoice(text)).toBe(markup);
});

// The `s` of `hen’s` passes because an apostrophe touches it; quotation marks don't protect `sh`.
test.each([
  ['She plants p, o, t.', false],
  ['ee or · horn green', false],
  ['Is “sh” a loud sound?', false],
  ['I see a hen’s egg.', true],
  ['Tat-a-tat!', true],
])('whether "%s" can be said without naming a letter: %s', (text, can) => {
  expect(canBeSaid(text)).toBe(can);
});
