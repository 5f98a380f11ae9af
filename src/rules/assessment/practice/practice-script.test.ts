/*
 * Holds the built-in practice script to its own numbers: line breaks against sentences, scenes
 * against the marks they produce, and reader lines against the lines of the parts. These refer to
 * each other only by word index or line number, so an inserted word can shift them apart without a
 * type error.
 */
import { expect, test } from 'vitest';
import { markLabel } from './agreement.ts';
import { IRR_PRACTICE_V1 } from './built-in-script.ts';
import { partLines, sceneAt, standardMarks } from './practice-script.ts';

const [passage, madeUp] = IRR_PRACTICE_V1.parts as [
  (typeof IRR_PRACTICE_V1.parts)[0],
  (typeof IRR_PRACTICE_V1.parts)[0],
];

test('the script has 36 words in five lines that end with a sentence, and five made-up words', () => {
  // `end` is the last word itself, hence the + 1: breaks 7 and 14 make the second line words 8 to
  // 14, seven in all.
  const lines = partLines(passage).map(({ start, end }) => passage.tokens.slice(start, end + 1));
  expect(lines.map(line => line.length)).toEqual([8, 7, 8, 7, 6]);
  expect(lines.filter(line => !line.at(-1)!.endsWith('.'))).toEqual([]);
  expect([passage.tokens.length, madeUp.tokens.length]).toEqual([36, 5]);
  expect(partLines(madeUp)).toEqual([{ start: 0, end: 4 }]);
});

test('the standard answer marks twelve words as the six mistakes say', () => {
  const marks = standardMarks(IRR_PRACTICE_V1);
  expect(marks.map(({ token }) => token)).toEqual([
    'This',
    'grew',
    'past',
    ...'Birds came to the tree to sing.'.split(' '),
    'village.',
    'mog',
  ]);
  // Marks 3 to 9 are the seven words of the skipped line; one stands for them, and 10 and 11
  // follow.
  expect([marks[0], marks[1], marks[2], marks[3], marks[10], marks[11]].map(markLabel)).toEqual([
    'right · A-th',
    'self-corrected (right)',
    'wrong · E-cd',
    'line skipped (wrong)',
    'wrong · 3s',
    'wrong · E-nm',
  ]);
  for (const { subtask, item_index } of marks) {
    // The cast only satisfies the type: for “mog” the value is NONWORD at run time.
    const scene = sceneAt(IRR_PRACTICE_V1, subtask as 'PARAGRAPH', item_index);
    expect(scene?.item_indexes).toContain(item_index);
  }
  expect(sceneAt(IRR_PRACTICE_V1, 'PARAGRAPH', 0)).toBeNull();
});

test('the reader finds a line for every line of the script', () => {
  const lines = IRR_PRACTICE_V1.parts.flatMap(part =>
    partLines(part).map((_, i) => [part.subtask, i + 1]),
  );
  // Order counts too: five passage lines, then the single made-up line.
  expect(IRR_PRACTICE_V1.reader_lines.map(({ subtask, line }) => [subtask, line])).toEqual(lines);
});
