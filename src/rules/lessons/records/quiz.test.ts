/*
 * Checks the wording and skills of quiz questions, and then which of them a quiz picks. The first
 * tests build items with one shared builder; the later ones draw from the banks of real lesson
 * records, so a change to those banks or to the seeded shuffle can change what they expect.
 */
import { expect, test } from 'vitest';
import { recordOf } from '../../../testing/course/lesson-screen.ts';
import { quizItemBuilder } from './quiz-items.ts';
import { isSpacedItem, pickQuizItems, quizItemsOf } from './quiz-sets.ts';

const quiz = quizItemBuilder('G1W3');

// `zork` is not in the lexicon and so stays in one piece, and `cat` is not a tricky word and gets
// "none".
test.each([
  [
    quiz.sound('c_k'),
    'PHONEME_c_k',
    'What sound does this make?  c k',
    '/c k/ — the sound, not the letter name. Ask for the action too.',
  ],
  [
    quiz.picture('s', '<svg/>', 'sun', 'hat'),
    'PHONEME_s',
    'Which one starts with /s/?',
    'sun (not hat). Say both names slowly first.',
  ],
  [
    quiz.blend('sits', { coda: true }),
    'CODA_TS',
    'Sound it out and read it:  sits',
    's - i - t - s → sits. Every sound at the end, no dropped ts.',
  ],
  [quiz.blend('duck'), 'BLEND_CVC', 'Sound it out and read it:  duck', 'd - u - ck → duck.'],
  [quiz.blend('zork'), 'BLEND_CVC', 'Sound it out and read it:  zork', 'zork → zork.'],
  [
    quiz.segment('ant', { coda: true }),
    'CODA_NT',
    'Say each sound you hear in "ant". How many sounds?',
    'a - n - t: 3 sounds.',
  ],
  [
    quiz.tricky('come'),
    'TRICKY_COME',
    'Read this tricky word:  come',
    '"come" — say the whole word. Tricky part: "o", "e"; it does not sound the way it looks.',
  ],
  [
    quiz.tricky('cat'),
    'TRICKY_CAT',
    'Read this tricky word:  cat',
    '"cat" — say the whole word. Tricky part: none; it does not sound the way it looks.',
  ],
])('item %# asks and answers in the club’s words', (item, skill_id, prompt_en, answer_hint) => {
  expect(item).toMatchObject({ skill_id, prompt_en, answer_hint });
});

test('a word without a final cluster has no ending to check', () => {
  expect(quiz.blend('snap').skill_id).toBe('BLEND_CCVC');
  expect(quiz.blend('snap', { coda: true }).skill_id).toBe('BLEND_CVC');
});

test('a seed picks the same questions on every device', () => {
  const ids = pickQuizItems(recordOf('G1W2')).map(item => item.quiz_item_id);
  // With the default size of 5, three items are the week's own (0.6 × 5) and come first; the last
  // two are spaced.
  expect(ids).toEqual(['G1W2-q6', 'G1W2-q4', 'G1W2-q7', 'G1W2-q10', 'G1W2-q12']);
});

// Review unit `G1W4` takes only spaced items, while `INTRO` and `G1W1` have nothing mastered to
// bring back. For `G2W1`, 0.6 × 9 = 5.4 rounds to 5, which leaves 4. `G1W2` asks for 6 and 4, but
// its bank has only 3 spaced items.
test.each([
  ['INTRO', 5, 5, 0],
  ['G1W1', 5, 5, 0],
  ['G1W4', 5, 0, 5],
  ['G2W1', 0, 0, 0],
  ['G2W1', 1, 1, 0],
  ['G2W1', 9, 5, 4],
  ['G1W2', 10, 6, 3],
] as const)('%s, a set of %i: %i of the week and %i spaced', (unit, size, current, spaced) => {
  const record = recordOf(unit);
  const kinds = pickQuizItems(record, size, 7).map(item => isSpacedItem(record, item));
  expect(kinds).toEqual([...Array(current).fill(false), ...Array(spaced).fill(true)]);
});

test('chosen questions of another lesson give way to the seed', () => {
  const record = recordOf('G2W1');
  // The id is not in this bank, so no chosen item is left and the seed takes over.
  const items = quizItemsOf(record, { seed: 3, size: 4, item_ids: ['G1W2-q1'] });
  expect(items).toEqual(pickQuizItems(record, 4, 3));
});
