import { expect, test } from 'vitest';
import { aClub } from '../../../testing/club/club.ts';
import { bigAssessmentLine, nextBigAssessment } from './next-big-assessment.ts';

const wave_windows = {
  BASELINE: { from_week: 1, to_week: 2 },
  MIDLINE: { from_week: 12, to_week: 13 },
  ENDLINE: { from_week: 24, to_week: 24 },
};
const config = { ...aClub().config, wave_windows };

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

test.each([
  [10, 'Next big assessment in 2 weeks.'],
  [11, 'Next big assessment in 1 week.'],
  [13, 'Big assessment this week.'],
])('in week %i the line says: %s', (week, line) => {
  expect(bigAssessmentLine(nextBigAssessment(config, week))).toBe(line);
});
