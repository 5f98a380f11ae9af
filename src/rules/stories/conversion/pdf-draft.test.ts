/*
 * Feeds pdfDraft page lines as a text layer would hold them, and checks the draft, its notes or
 * the refusal. No PDF is opened, so cover, title, page numbers and line joins are all decided from
 * these strings. Most tests expect only part of the draft, so a field left out here is not
 * checked.
 */
import { expect, test } from 'vitest';
import { pdfDraft } from './pdf-draft.ts';

/**
 * The blank title is trimmed to nothing, so the cover's first line gives the title, or the file
 * name when the cover has no words.
 */
const draftOf = (pages: string[][], author = '') =>
  pdfDraft('my_book.pdf', { title: ' ', author, pages });

test('page 1 is the cover and gives the title; the document names the author', () => {
  // Pages 3 to 5 are empty but stay, as they may be pictures. Page 7, with its ©, is not among the
  // expected pages.
  const read = draftOf([['The Goat'], ['A goat.'], [], [], [], ['It eats.'], ['© House']], 'Ada');
  expect(read).toMatchObject({
    draft: {
      title: 'The Goat',
      authors: ['Ada'],
      cover: 'page-1',
      pages: [2, 3, 4, 5, 6].map(number => ({ image: `page-${number}` })),
      notes: ['Only 2 of 5 pages have words that could be read from the file.'],
    },
  });
});

test('a scanned book keeps every page, and says that it has no words', () => {
  // With no page kept as story, all pages are used, the cover included.
  expect(draftOf([[], []])).toMatchObject({
    draft: {
      title: 'my book',
      reading_level: 1,
      pages: [
        { image: 'page-1', text: '' },
        { image: 'page-2', text: '' },
      ],
      notes: [expect.stringMatching(/^No words were found/)],
    },
  });
  expect(draftOf([])).toEqual({ ok: false, errors: ['This PDF file has no pages.'] });
});

// The second cover has sentences too, but they are credits and no story.
test.each([
  [['The Goat', 'Once a goat lost her bell. She cried.'], 1],
  [['The Goat!', 'Written by Ada Obi. Illustrated by Uche.'], 0],
  [['The Goat'], 0],
])('a story that begins on the cover is pointed out: %j', (cover, notes) => {
  const read = draftOf([cover, ['A bird found it.'], ['They danced.']]);
  expect(read.ok && read.draft.notes).toHaveLength(notes);
});

test('page numbers and a scanner’s mark are not part of the story', () => {
  const read = (title: string, pages: string[][]) =>
    pdfDraft('hen.pdf', { title, author: '', pages });
  // Counting pages from 0, the edge numbers 1, 2 and 3 each lie at distance 0, so they go. The "1"
  // that ends the third page has distance 2 - 1 = 1, which occurs once, so it stays.
  const typed = [
    ['Ada’s Hen'],
    ['Ada has 2', 'hens.', '1'],
    ['Page 2 of 3', 'How many can run?', '1'],
    ['The end', '3'],
  ];
  expect(read('Microsoft Word - Document1', typed)).toMatchObject({
    draft: {
      title: 'Ada’s Hen',
      pages: [{ text: 'Ada has 2\nhens.' }, { text: 'How many can run?\n1' }, { text: 'The end' }],
    },
  });
  const mark = 'Scanned with CamScanner';
  expect(read('CamScanner 12-05-2026', [[mark], [mark, '2'], [mark, '3']])).toMatchObject({
    draft: { title: 'hen', notes: [expect.stringMatching(/^No words were found/)] },
  });
});

test('a sentence runs on where only the paper’s edge has broken it', () => {
  // Only the first break has 25 characters before it and a small letter after it. "The fish" is
  // too short, and "How" has a capital.
  const page = [
    'They sat on a log and put a line into the',
    'water. They waited.',
    'Twinkle, twinkle, little star,',
    'How I wonder what you are!',
    'The fish',
    'came.',
  ];
  expect(draftOf([['The Fish'], page])).toMatchObject({
    draft: { pages: [{ text: [`${page[0]} ${page[1]}`, ...page.slice(2)].join('\n') }] },
  });
});
