/*
 * Weeks 1, 13 and 25 each take their L01 title from a different pack, with no calendar config.
 */
import { expect, test } from 'vitest';
import { themeTitlesForWeek } from './lesson-titles.ts';

test('a week has the titles of its pack even before that pack is written', () => {
  const titleIn = (week: number) => themeTitlesForWeek(null, week)('L01');
  expect([1, 13, 25].map(titleIn)).toEqual([
    'Hello, Lumbrel!',
    'First Drops of Rain',
    'Harvest Drums Call!',
  ]);
});
