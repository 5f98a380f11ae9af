/*
 * Checks which big assessment is open or comes next, the line that announces it, and that stored
 * rounds begin in the weeks expected. The rounds are set once for a 24-week cycle and looked up by
 * week number, also in the cycle after it.
 */
import { expect, test } from 'vitest';
import { aClub } from '../../../testing/club/club.ts';
import { currentWave, waveWindowsOf } from '../../assessment/big/assessment-windows.ts';
import { checkWaveWindows } from '../../assessment/big/check-wave-windows.ts';
import { bigAssessmentLine, nextBigAssessment } from './next-big-assessment.ts';

const wave_windows = {
  BASELINE: { from_week: 1, to_week: 2 },
  MIDLINE: { from_week: 12, to_week: 13 },
  ENDLINE: { from_week: 24, to_week: 24 },
};
const config = { ...aClub().config, wave_windows };

// The rounds are stored for weeks 1 to 24 only. Week 25 finds the first one again, moved on by 24
// weeks.
test.each([
  [20, { wave: 'ENDLINE', from_week: 24, code: 'S24', weeks_away: 4, open: false }],
  [24, { wave: 'ENDLINE', from_week: 24, code: 'S24', weeks_away: 0, open: true }],
  [25, { wave: 'BASELINE', from_week: 25, code: 'S25', weeks_away: 0, open: true }],
])('in week %i the next big assessment is found', (week, next) => {
  expect(nextBigAssessment(config, week)).toEqual(next);
});

test('a club without rounds has no next big assessment', () => {
  expect(nextBigAssessment(aClub().config, 20)).toBeNull();
});

// Week 13 is the second week of the middle round, which began in week 12 and is still open.
test.each([
  [10, 'Next big assessment in 2 weeks.'],
  [11, 'Next big assessment in 1 week.'],
  [13, 'Big assessment this week.'],
])('in week %i the line says: %s', (week, line) => {
  expect(bigAssessmentLine(nextBigAssessment(config, week))).toBe(line);
});

// `held` is where the rounds really begin. In the first two rows only the end moves, to week 24;
// in the last two the rounds begin in weeks 1, 12 and 24 instead of those stored.
test.each([
  { stored: [1, 12, 27], held: [1, 12, 24] },
  { stored: [3, 15, 26], held: [3, 15, 24] },
  { stored: [1, 23, 27], held: [1, 12, 24] },
  { stored: [36, 42, 48], held: [1, 12, 24] },
])(
  'with rounds stored for weeks $stored, children are asked in weeks $held',
  ({ stored, held }) => {
    const [start, middle, end] = stored.map(from_week => ({ from_week, to_week: from_week + 1 }));
    const wave_windows = { BASELINE: start!, MIDLINE: middle!, ENDLINE: end! };
    const club = { ...aClub().config, wave_windows };
    const weeks = Array.from({ length: 48 }, (_, i) => i + 1);
    // Comparing with the week before finds a beginning even where one round follows another
    // directly, as in weeks 24 and 25.
    const begins = (week: number) =>
      currentWave(club, week) && currentWave(club, week) !== currentWave(club, week - 1);
    expect(weeks.filter(begins)).toEqual([...held, ...held.map(week => week + 24)]);
    // Both lookups have to agree in each week, or the announcement and the round that is asked for
    // would differ.
    for (const week of weeks) {
      const next = nextBigAssessment(club, week);
      expect(currentWave(club, week)).toBe(next?.open ? next.wave : null);
    }
    expect(checkWaveWindows(waveWindowsOf(club))).toBeNull();
  },
);
