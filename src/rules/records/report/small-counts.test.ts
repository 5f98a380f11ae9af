/*
 * Tests suppressParts from the side of a reader who tries to work out a hidden count. For each row
 * of three counts, it collects the rows that would fit the same printed texts and asks whether 1
 * and 2 both remain possible.
 */
import { expect, test } from 'vitest';
import { sum } from '../../../base/sum.ts';
import { suppressParts } from './small-counts.ts';

/** Every row of three counts up to the largest. */
function rowsUpTo(largest: number): number[][] {
  const counts = Array.from({ length: largest + 1 }, (_, count) => count);
  return counts.flatMap(a => counts.flatMap(b => counts.map(c => [a, b, c])));
}

/** Whether a reader of the report must take a count for possible. */
function canBe(count: number, shown: string): boolean {
  if (shown === '<3') return count === 1 || count === 2;
  return shown.endsWith('+') ? count >= Number.parseInt(shown, 10) : count === Number(shown);
}

test('a sum and the counts beside it never say whether a hidden count is 1 or 2', () => {
  // Reaches further than the rows under test, so that a text such as `7+` also has larger counts
  // to fit.
  const others = rowsUpTo(10);
  for (const row of rowsUpTo(7)) {
    const { total, parts } = suppressParts(row);
    const possible = others.filter(
      other => canBe(sum(other), total) && other.every((count, i) => canBe(count, parts[i]!)),
    );
    expect(possible).toContainEqual(row);
    for (const [i, part] of parts.entries()) {
      const values = new Set(possible.map(other => other[i]));
      if (part === '<3') expect(values.size, `${row} as ${parts} of ${total}`).toBe(2);
    }
  }
});

// In the first row, a plain 16 would give the hidden count away: 24 - 16 - 7 = 1. With `15+`, 15 +
// 7 + 2 fits as well. The third row needs no such blurring, since its two hidden counts may be 1
// and 2 either way round.
test.each([
  [[16, 7, 1], '24: 15+ 7 <3'],
  [[16, 7, 2], '25: 16+ 7 <3'],
  [[16, 2, 1], '19: 16 <3 <3'],
  [[16, 7, 0], '23: 16 7 0'],
  [[3, 1, 0], '4+: 3 <3 0'],
])('%o show %s', (row, shown) => {
  const { total, parts } = suppressParts(row);
  expect(`${total}: ${parts.join(' ')}`).toBe(shown);
});
