/*
 * Checks how the text of a little book is cut into lines, and which type size and picture width
 * follow from it. The tables sit on both sides of each limit, so moving a limit by one breaks a
 * row.
 */
import { expect, test } from 'vitest';
import {
  littleBookFontSize,
  littleBookLines,
  littleBookPictureWidth,
  littleBookWords,
  wordPageFontSize,
} from './little-book-layout.ts';

// In the last row `s a t p` stays whole because it comes first, while `sat pin tap nip` has more
// than three words and is split. That makes six lines, one too many for 26 points.
test.each([
  ['log · fog · bug · tub · big', 'log|fog|bug|tub|big', 26],
  ['log · fog · bug · tub · big · bag', 'log|fog|bug|tub|big|bag', 19],
  ['sat  pin\ntap', 'sat|pin|tap', 26],
  ['s a t p · sat pin tap nip · in a tin', 's a t p|sat|pin|tap|nip|in a tin', 19],
])('the word page “%s”', (text, lines, points) => {
  expect(littleBookWords(text).join('|')).toBe(lines);
  expect(wordPageFontSize(littleBookWords(text))).toBe(points);
});

test.each([
  ['Is a bug on a log? Did Obi get a frog?', ['Is a bug on a log?', 'Did Obi get a frog?']],
  ['“Stop!” Ada ran…  and  ran?!', ['“Stop!”', 'Ada ran…', 'and  ran?!']],
  ['no end mark', ['no end mark']],
  ['Obi sat. Then he', ['Obi sat.', 'Then he']],
  ['… and sat. ', ['… and sat.']],
])('no word of the story page “%s” is lost', (text, lines) => {
  expect(littleBookLines(text)).toEqual(lines);
});

test.each([
  [48, 17, 100],
  [49, 14, 100],
  [80, 14, 100],
  [81, 12, 70],
  [120, 12, 70],
  [121, 10, 70],
])('a page of %i characters has %i pt and %i percent of picture', (length, points, percent) => {
  // One unbroken sentence, so length alone decides the width.
  const text = 'a'.repeat(length);
  expect([littleBookFontSize(text), littleBookPictureWidth(text)]).toEqual([points, percent]);
});

test('five short sentences leave the picture a little less room than four', () => {
  // Five times `Bup! ` is just 25 characters: the number of sentences narrows the picture here,
  // not the length.
  const widths = [4, 5].map(count => littleBookPictureWidth('Bup! '.repeat(count)));
  expect(widths).toEqual([100, 85]);
});
