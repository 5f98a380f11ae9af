/*
 * Checks the form check itself, the lookup of a form and the splitting of a passage into sentences
 * and words. The form cases start from the real form A and spoil one section each, so they also
 * depend on that content being in order.
 */
import { expect, test } from 'vitest';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { passageWords, sentenceEnds, wordKey } from './passage-text.ts';
import { checkSkillCheckForm, type SkillCheckForm, skillCheckFormOf } from './skill-check-bank.ts';

const FORM = skillCheckFormOf(skillCheckBank, 'A');

test.each<[string, Partial<SkillCheckForm>, string[]]>([
  [
    'sounds that are too many, repeated and from no group',
    {
      sounds: {
        ...FORM.sounds,
        items: [...FORM.sounds.items, ...Array(6).fill({ grapheme: 's', group: 8 })],
      },
    },
    ['sounds must have 20-30 items', 'sounds repeat', 'sounds must be from groups 1-7'],
  ],
  [
    'an early stop after the real words',
    { blend: { ...FORM.blend, early_stop_after: 6 } },
    ['blend early stop'],
  ],
  [
    'a passage that lacks its own names',
    { passage: { ...FORM.passage, names: ['Uche'] } },
    ['4B names and tricky words must be in the passage'],
  ],
  [
    'an answer after the last sentence',
    {
      understand: {
        ...FORM.understand,
        questions: FORM.understand.questions.map(q => ({ ...q, answer_sentence: 6 })),
      },
    },
    ['understand answer sentence out of range'],
  ],
  [
    'a twelfth grammar item',
    { grammar: { ...FORM.grammar, items: [...FORM.grammar.items, FORM.grammar.items[10]!] } },
    ['grammar needs 4 parts of speech, 4 spelling, 3 capitalisation and punctuation items'],
  ],
])('the form check finds %s', (_, change, problems) => {
  // The lists must match in full and in order. A case therefore also fails when an untouched
  // section of form A has a problem of its own.
  expect(checkSkillCheckForm({ ...FORM, ...change })).toEqual(
    problems.map(problem => `Form A: ${problem}`),
  );
});

test('a form that is missing is broken content', () => {
  expect(() => skillCheckFormOf({ ...skillCheckBank, forms: [] }, 'B')).toThrow(
    'diagnostic form B is not in bank IG_EN_DIAGNOSTIC_V1',
  );
});

// The numbers are the positions of the last words, from 0. In 'He ran. She sat' the words 1 and 3
// end sentences: the last word closes one even without a full stop. Quotes and brackets after the
// mark do not hide it, as 'Stop!' at 0 shows.
test.each([
  ['', []],
  ['He ran. She sat', [1, 3]],
  ['"I did it." He ran.', [2, 4]],
  ['"Stop!") He sat "down', [0, 3]],
])('the sentences of <%s> end at %j', (text, ends) => {
  expect(sentenceEnds(passageWords(text))).toEqual(ends);
});

// Outer marks go, but the apostrophe inside "mum's" stays.
test('a word is the same word with its marks and capitals', () => {
  expect(['"The', 'goat!"', "Mum's,"].map(wordKey)).toEqual(['the', 'goat', "mum's"]);
});
