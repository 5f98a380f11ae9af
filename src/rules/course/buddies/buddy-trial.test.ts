/*
 * Checks when the adults should decide on the buddy trial: after ratings in four different weeks,
 * or four weeks after the first session with a plan or a rating, and no longer once a decision is
 * stored. Each test builds sessions in memory and reads the status that buddyReviewStatus derives
 * from them.
 */
import { expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import { buddyReviewStatus } from './buddy-trial.ts';

/**
 * The week number is also the day of the month, so sorting the log by date puts the weeks in
 * order.
 */
const rated = (week_number: number) =>
  aSession({
    week_number,
    session_date: `2026-02-${String(week_number).padStart(2, '0')}`,
    buddy_trial: { rating: 'HALF', at: '2026-02-07T12:00:00.000Z', seat: 'T3' },
  });

test.each([
  { weeks: [5, 6, 7], week: 8, due: false },
  { weeks: [5, 6, 7], week: 9, due: true },
  { weeks: [8, 7, 6, 5], week: 8, due: true },
  { weeks: [5, 5, 6, 6], week: 6, due: false },
  { weeks: [], week: 9, due: false },
])(
  'after ratings in the weeks $weeks the review is due in week $week: $due',
  ({ weeks, week, due }) => {
    // In the second row 9 - 5 = 4 is enough although only three weeks are rated. Without sessions
    // the first week is Infinity, so the difference stays below 4.
    const status = buddyReviewStatus(weeks.map(rated), week);
    expect(status.due).toBe(due);
    expect(status.log.map(({ week_number }) => week_number)).toEqual([...weeks].sort());
  },
);

test('weeks with a plan count although nobody rated them, until the adults decide', () => {
  const planned = aSession({ week_number: 2, buddy_plan: { groups: [], with_a3: [] } });
  expect(buddyReviewStatus([planned], 6).due).toBe(true);
  const buddy_review = { decision: 'STOP', at: '2026-02-14T12:00:00.000Z', seat: null } as const;
  const decided = buddyReviewStatus([planned, aSession({ buddy_review })], 6);
  expect(decided).toMatchObject({ due: false, decision: { decision: 'STOP' } });
});
