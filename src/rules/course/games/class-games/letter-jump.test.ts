/*
 * Checks how a target index becomes the spoken place of a sound and how a square's index becomes
 * its name.
 */
import { expect, test } from 'vitest';
import { gridCellName, jumpTargetOf, jumpTargetText } from './letter-jump.ts';

test.each([
  { parts: ['sh', 'i', 'p'], target: 0, text: 'first sound' },
  { parts: ['sh', 'i', 'p'], target: 1, text: 'middle sound' },
  { parts: ['sh', 'i', 'p'], target: 2, text: 'last sound' },
  { parts: ['f', 'r', 'o', 'g'], target: 2, text: 'sound 3 of 4' },
])('part $target of $parts is the $text', ({ parts, target, text }) => {
  expect(jumpTargetText(jumpTargetOf({ parts, target }))).toBe(text);
});

test('every square has a name that the teacher can say', () => {
  // Index 4 is the special case: it is plain “centre”, while 7 still names its row and column.
  expect([0, 3, 4, 7, 8].map(gridCellName)).toEqual([
    'top left',
    'middle left',
    'centre',
    'bottom centre',
    'bottom right',
  ]);
});
