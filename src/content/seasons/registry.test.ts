import { expect, test } from 'vitest';
import { seasonRegistry } from './registry.ts';

test('Seasons A and B are written, and every week of the course has a lesson', () => {
  expect(seasonRegistry.written).toEqual(['SEASON_A', 'SEASON_B']);
  const weeks = Array.from({ length: 72 }, (_, i) => i + 1);
  expect(weeks.filter(week => seasonRegistry.lessonForWeek(null, week) === null)).toEqual([]);
});
