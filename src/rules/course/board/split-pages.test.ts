/*
 * Checks how content that is too big for a split station's board is cut into pages, using plain
 * numbers as measured widths and heights. Pages hold the places of items, not the items, so the
 * expected values are lists of indexes. The later tests cover the grid of tricky words, the
 * cutting of sentences into tokens and the boxes of a dictated word.
 */
import { describe, expect, test } from 'vitest';
import { soundButtonWord } from '../lesson/lesson-builders.ts';
import { maskSlots } from './dictation-mask.ts';
import { sentenceTokens } from './sentence-tokens.ts';
import { chipPageOf, fitSentences, pageChips, trickyGrid, visiblePairs } from './split-pages.ts';

const equal = (count: number, size: number) => Array<number>(count).fill(size);

// Pairs go two to a page. Pair 3 is taken back to 2, so 2 and 3 show; 4 starts a page that has no
// second pair; 9 is clamped to 4 first.
test.each([
  [5, 4, [4]],
  [5, 3, [2, 3]],
  [5, 9, [4]],
  [0, 0, []],
])('of %i pairs, with pair %i up, these are shown: %j', (count, current, shown) => {
  expect(visiblePairs(count, current)).toEqual(shown);
});

// The gap is 10, so three chips of 100 take exactly 320. Cuts of 3 + 2 and 2 + 3 are then equal,
// and the later one wins, which gives the first page the extra chip.
test.each([
  [
    'five that fit three to a row',
    equal(5, 100),
    320,
    [
      [0, 1, 2],
      [3, 4],
    ],
  ],
  [
    'nine that all fit',
    equal(9, 10),
    900,
    [
      [0, 1, 2],
      [3, 4, 5],
      [6, 7, 8],
    ],
  ],
  [
    'one wide chip',
    [50, 200, 50, 50],
    300,
    [
      [0, 1],
      [2, 3],
    ],
  ],
  ['chips wider than the row', [400, 400], 300, [[0], [1]]],
  ['no chips', [], 300, []],
])('word chips are spread evenly: %s', (_, widths, available, pages) => {
  expect(pageChips(widths, available, 10)).toEqual(pages);
  // Where no page holds chip 3, findIndex gives -1 and page 0 is expected instead.
  expect(chipPageOf(pages, 3)).toBe(
    Math.max(
      0,
      pages.findIndex(page => page.includes(3)),
    ),
  );
});

describe('sentence lines', () => {
  const layOut = (normal: number[], dense: number[], available: number) =>
    fitSentences({ heights: normal, gap: 0 }, { heights: dense, gap: 0 }, available);

  test('get smaller before they are cut into pages', () => {
    expect(layOut(equal(3, 10), equal(3, 8), 30)).toEqual({ dense: false, pages: [[0, 1, 2]] });
    expect(layOut(equal(3, 10), equal(3, 8), 25)).toEqual({ dense: true, pages: [[0, 1, 2]] });
  });

  test('keep their size when that costs no page more', () => {
    // Both styles need two pages here, so the usual one stays. Of the equal cuts 2 + 3 and 3 + 2
    // the earlier one counts, unlike with chips.
    expect(layOut(equal(5, 10), equal(5, 8), 30)).toEqual({
      dense: false,
      pages: [
        [0, 1],
        [2, 3, 4],
      ],
    });
    // At 24 high a page takes two lines of 10 but three of 8, so the smaller style saves a page:
    // two instead of three.
    expect(layOut(equal(6, 10), equal(6, 8), 24)).toEqual({
      dense: true,
      pages: [
        [0, 1, 2],
        [3, 4, 5],
      ],
    });
    // The first line is too tall in either style, so no cut is allowed and each line gets its own
    // page.
    expect(layOut([50, 10], [40, 8], 30)).toEqual({ dense: true, pages: [[0], [1]] });
  });
});

test('all tricky words stand on one card', () => {
  // Five words take two rows of three columns. The longest has five letters, so the width is 3 *
  // (0.62 * 5 + 1.2) = 12.9.
  expect(trickyGrid(['could', 'the', 'a', 'I', 'my'])).toEqual({
    rows: 2,
    cols: 3,
    width_em: 12.9,
  });
  expect(trickyGrid([])).toEqual({ rows: 1, cols: 1, width_em: 1.82 });
});

test('a sentence is cut into words, apostrophes and all, and what stands between them', () => {
  const text = "Ada's cat, Obi’s dog.";
  const tokens = sentenceTokens(text);
  expect(tokens.filter(({ kind }) => kind === 'word').map(token => token.text)).toEqual([
    "Ada's",
    'cat',
    'Obi’s',
    'dog',
  ]);
  expect(tokens.map(token => token.text).join('')).toBe(text);
  // Four words, the three gaps between them and the closing full stop make eight tokens.
  expect(tokens).toHaveLength(8);
});

test('a dictated word has a box for each sound', () => {
  const { slots, units, stop } = maskSlots(soundButtonWord('sh|i|p'));
  expect(slots.map(({ span }) => span)).toEqual([1.6, 1, 1]);
  expect([units, stop]).toEqual([3.92, true]);
});
