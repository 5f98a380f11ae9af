/*
 * Checks how a book's pages are told apart: title pages, other matter, and the story between them.
 * The first two tables test one page at a time, and the last two tests run whole books through the
 * split.
 */
import { expect, test } from 'vitest';
import { isMatterPage } from './matter-page.ts';
import { splitStoryPages } from './story-pages.ts';
import { isTitlePage } from './title-page.ts';

/**
 * Splitting an empty text would give one empty line, which a page must not hold, so it gets no
 * lines.
 */
const page = (text: string, alt = '') => ({
  lines: text === '' ? [] : text.split('\n'),
  images: [{ src: 'a.png', alt }],
});
const ARABIC = 'هذا الكتاب من مكتبة الأطفال';

// "Goats" matches "Goat" because a final s is dropped, while "Goatherd" fails because the title
// must end at a whole word.
test.each([
  ['The Hungry Goats\nA tale', true],
  ['The Hungry Goat Ada Obi and Uche van Wyk', true],
  ['Another name\nIllustration – Uche', true],
  ['The hungry goat ran to the market.', false],
  ['The Hungry Goatherd Ada', false],
  ['', false],
])('%j is a title page: %s', (text, expected) => {
  expect(isTitlePage(page(text), 'The Hungry Goat')).toBe(expected);
});

test.each([
  ['Goat (English)\nA goat eats.', true],
  ['QUESTIONS\n1. Who eats?', true],
  ['Questionsome goats', false],
  ['About the Sunrise Reading Trust', true],
  ['About the goat nobody knew a thing.', false],
  ['Funded by All Children Reading: A Grand Challenge for Development', true],
  ['Buku ini adalah untuk anak dan para guru yang membaca bersama setiap hari', true],
  [ARABIC, true],
  ['This book is mine, said Ada.', false],
])('%j is matter: %s', (text, expected) => {
  expect(isMatterPage(page(text))).toBe(expected);
});

test('the story runs from its first words to its last, whatever stands between', () => {
  const pages = [
    page(''),
    page('Goat\nAda Obi'),
    page('A goat.'),
    page(''),
    page('', 'Our logo'),
    page('A sign says ©.'),
    page('It eats.'),
    page(''),
    page(ARABIC),
  ];
  // Page 3 is kept for its picture and page 4 dropped for having only a logo. Pages 0 and 7 are
  // outside the story and wordless, so neither list has them.
  expect(splitStoryPages(pages, 'Goat')).toEqual({ kept: [2, 3, 5, 6], matter: [1, 8] });
  // Without a story page both bounds are -1, so each index counts as outside.
  expect(splitStoryPages([page(''), page('ISBN 1')], 'Goat')).toEqual({ kept: [], matter: [1] });
});

test('a book that is in another script from end to end keeps its pages', () => {
  const pages = ['Author: Ada', ARABIC, ARABIC, '4/6', ARABIC, '© House'].map(text => page(text));
  // Three Arabic pages beside "4/6" are at least three quarters of the body, above the limit of
  // two thirds.
  expect(splitStoryPages(pages, 'كتاب')).toEqual({ kept: [1, 2, 3, 4], matter: [0, 5] });
});
