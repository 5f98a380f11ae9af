/*
 * Checks that the registry knows the three packs in order and finds a lesson for weeks 1 to 72
 * when no pack is given.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from './registry.ts';

test('all three packs are written, and every week of the course has a lesson', () => {
  expect(seasonRegistry.written).toEqual(['SEASON_A', 'SEASON_B', 'SEASON_C']);
  const weeks = Array.from({ length: 72 }, (_, i) => i + 1);
  expect(weeks.filter(week => seasonRegistry.lessonForWeek(null, week) === null)).toEqual([]);
});
