import { expect, test } from 'vitest';
import { seasons } from './registry.ts';

test('Season A is written, and every week of the course has a lesson', () => {
  expect(seasons.written).toContain('SEASON_A');
  const weeks = Array.from({ length: 72 }, (_, i) => i + 1);
  expect(weeks.filter(week => seasons.lessonForWeek(null, week) === null)).toEqual([]);
});
