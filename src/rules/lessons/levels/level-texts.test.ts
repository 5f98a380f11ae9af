/*
 * Checks the way from a lesson's raw text to the three columns: splitting into sentences, looking
 * up words, filling pages, tagging, and choosing whose lesson each column shows. The paging cases
 * use made-up sentences of known length, the column cases records from the testing helpers.
 */
import { expect, test } from 'vitest';
import { levelsOf, recordOf } from '../../../testing/course/lesson-screen.ts';
import { advancedPages, advancedPageText, pageWordTags } from './advanced-pages.ts';
import { advancedPageCount, tierTexts } from './level-texts.ts';
import { normaliseWord, splitSentences } from './sentences.ts';

// Blank text gives no sentence rather than an empty one. A digit can open a sentence, but a small
// letter cannot, so “Stop!” stays with “she says.”
test.each([
  ['  ', []],
  ['One. Two? “Three!” 4 is next.', ['One.', 'Two?', '“Three!”', '4 is next.']],
  ['“Stop!” she says. Ọ dị mma.', ['“Stop!” she says.', 'Ọ dị mma.']],
])('the sentences of “%s”', (text, sentences) => {
  expect(splitSentences(text)).toEqual(sentences);
});

// Only the edges are stripped: the apostrophe inside a word stays, and a lone dash leaves an empty
// string.
test('a word is looked up without the marks around it', () => {
  expect(["Ada's.", '“Sit', 'Ọ!', '—'].map(normaliseWord)).toEqual(["ada's", 'sit', 'ọ', '']);
});

// Words per sentence, then sentences per page. Four sentences of 5 fill 3 + 1, and the full page
// spares one for 2 + 2. In the fourth case the spared sentence would make 10 + 19 = 29 words, over
// the limit of 28, so the last one stays alone. In the third, the page before has only 2 sentences
// and spares none.
test.each([
  [
    [5, 5, 5, 5],
    [2, 2],
  ],
  [
    [20, 20, 20, 20],
    [1, 1, 1, 1],
  ],
  [
    [14, 14, 1],
    [2, 1],
  ],
  [
    [2, 2, 10, 19],
    [3, 1],
  ],
  [
    [1, 1, 1, 1, 1],
    [3, 2],
  ],
])('sentences of %j words make pages of %j sentences', (lengths, expected) => {
  // A capital and a full stop on each sentence let the page text be split and counted again.
  const sentences = lengths.map(length => `${'Go '.repeat(length).trim()}.`);
  const pages = advancedPages(sentences, { nouns: [], verbs: [] });
  expect(pages.map(page => splitSentences(advancedPageText(page)).length)).toEqual(expected);
});

test('tags follow the words that the pointer stops at', () => {
  const [page] = advancedPages(['“Ada — run now!”'], { nouns: ['ada'], verbs: ['run'] });
  // The dash is a piece of the page but no stop for the pointer, so four pieces give three tags.
  expect(pageWordTags(page!)).toEqual(['NOUN', 'VERB', null]);
});

test('each column takes its own team’s lesson, and the Advanced story the higher one', () => {
  const levels = levelsOf({ ugo: recordOf('G2W1'), odum: recordOf('G6W2') });
  expect(levels.ugo).toMatchObject({ sound: 'c k', sentence: null });
  expect(levels.ugo?.words.map(({ word }) => word)).toEqual(['kit', 'net', 'sent']);
  expect(levels.odum?.words.map(({ word }) => word)).toEqual(['fish', 'shop', 'ship', 'I']);
  // With both lessons present, the Advanced column must come from the second team's record.
  expect(levels.enyi).toMatchObject({
    why: recordOf('G6W2').enyi_task.why,
    tags: ['NOUN', 'VERB'],
  });
  const texts = tierTexts(levels);
  expect(texts.odum).toBe('Chidi has a shop by a big ship.\nHe sells fresh fish.');
  // Paging may neither lose nor reorder words: the joined pages equal the joined panels.
  expect(texts.enyi_pages.join(' ')).toBe(
    recordOf('G6W2')
      .mini_story.panels.map(panel => panel.text_en)
      .join(' '),
  );
});

test('a week without sounds shows a sentence; one without lessons the library story', () => {
  expect(tierTexts(levelsOf({ ugo: recordOf('INTRO') }))).toMatchObject({
    ugo: 'Ada and Obi come to the club.',
    odum: null,
  });
  // With no lesson for either team, only the story is left to show, and a book has no pages to
  // turn.
  const book = levelsOf({ story: { title: 'Cat', question: { en: 'Why?' } } });
  expect(book).toEqual({
    ugo: null,
    odum: null,
    enyi: { kind: 'BOOK', title: 'Cat', question: 'Why?', igbo: null },
  });
  expect(advancedPageCount(book)).toBe(0);
});
