/*
 * Checks how the rounds fall into cycles of 24 weeks: which one is open, which weeks it spans, and
 * how cycles are named and filled. The windows count weeks within a cycle, while the functions
 * take and return weeks of the club.
 */
import { expect, test } from 'vitest';
import { aClub } from '../../../testing/club/club.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import {
  assessmentsByCycle,
  currentWave,
  cycleChoices,
  cycleDateLabel,
  cycleWeeksLabel,
  DEFAULT_WAVE_WINDOWS,
  waveSpan,
  waveWindowsOf,
} from './assessment-windows.ts';
import { checkWaveWindows } from './check-wave-windows.ts';

const withoutRounds = aClub().config;
const config: ClubConfig = { ...withoutRounds, wave_windows: DEFAULT_WAVE_WINDOWS };

// Week 25 is week 1 of the second cycle, so the start round opens although the default end window
// runs to 25.
test('the rounds come back in every cycle', () => {
  const open = [1, 2, 3, 12, 13, 23, 24, 25, 26, 27].map(week => currentWave(config, week));
  expect(open).toEqual([
    'BASELINE',
    'BASELINE',
    null,
    'MIDLINE',
    'MIDLINE',
    null,
    'ENDLINE',
    'BASELINE',
    'BASELINE',
    null,
  ]);
});

// With the course starting in week 5, that week counts as 1. Without windows of its own a club has
// no round, even though `waveWindowsOf` would fall back to the defaults.
test('the rounds start with the course, and a club that has not set them has none', () => {
  const laterStart = { ...config, club_season_start_week: 5 };
  expect([4, 5].map(week => currentWave(laterStart, week))).toEqual([null, 'BASELINE']);
  expect([1, 12, 24].map(week => currentWave(withoutRounds, week))).toEqual([null, null, null]);
});

// Week 0 counts as the first cycle. For week 25 the cycle ends in 48, so 24–25 becomes 48–49 and
// is cut to 48.
test('a round ends with its cycle at the latest', () => {
  const spans = [0, 24, 25].map(week => waveSpan(config, 'ENDLINE', week));
  const first = { from_week: 24, to_week: 24 };
  expect(spans).toEqual([first, first, { from_week: 48, to_week: 48 }]);
});

const ORDER = 'The three windows go in order (start, middle, end) and do not overlap.';
const TOO_LATE = 'No round can begin after week 24.';
const NUMBERS = 'Week numbers 1–60, and each one starts no later than it ends.';

test.each([
  { windows: DEFAULT_WAVE_WINDOWS, problem: null },
  { windows: { MIDLINE: { from_week: 2, to_week: 3 } }, problem: ORDER },
  { windows: { BASELINE: { from_week: 0, to_week: 2 } }, problem: NUMBERS },
  { windows: { BASELINE: { from_week: 2, to_week: 1 } }, problem: NUMBERS },
  { windows: { ENDLINE: { from_week: 24, to_week: 61 } }, problem: NUMBERS },
  { windows: { ENDLINE: undefined }, problem: NUMBERS },
  { windows: { ENDLINE: { from_week: 25, to_week: 26 } }, problem: TOO_LATE },
])('windows $windows: $problem', ({ windows, problem }) => {
  // The case is laid over the result of `waveWindowsOf`, not passed through it: that function
  // would turn an end round from week 25 back into the default, and `TOO_LATE` would never show.
  expect(checkWaveWindows({ ...waveWindowsOf(config), ...windows })).toBe(problem);
});

test('the cycles are named by their weeks', () => {
  expect(cycleWeeksLabel(config, 2)).toBe('Weeks 25–48');
  expect(cycleChoices(config, 30)).toEqual({ choices: [1, 2], current: 2 });
  expect(cycleChoices(config, -3)).toEqual({ choices: [1], current: 1 });
  expect(cycleDateLabel('2025-01-05')).toBe('Sun 5 Jan');
  // Week 0 joins the first cycle, and each group keeps the order of the records.
  const weeks = [0, 25, 24, 26].map(week_number => ({ week_number }));
  expect([...assessmentsByCycle(config, weeks)]).toEqual([
    [1, [{ week_number: 0 }, { week_number: 24 }]],
    [2, [{ week_number: 25 }, { week_number: 26 }]],
  ]);
});
