/*
 * Tests the rules for counting home practice: what makes a practised day, which week a date falls
 * in, when a link is old and how ticks become time. The grown-up sum and the family's skill list
 * are tested here too.
 */
import { expect, test } from 'vitest';
import { checkGrownUpAnswer, grownUpQuestion } from './grown-up-question.ts';
import {
  creditedMs,
  daysPractisedThisWeek,
  daysSinceIssue,
  isOldPractice,
  isPracticeDay,
  practiceTimeText,
  skillRows,
} from './practice-days.ts';

test.each([
  ['nine minutes and two of three gates', 9, [0, 1], false],
  ['ten minutes', 10, [], true],
  ['all three gates', 1, [2, 0, 1], true],
])('a day with %s', (_, minutes, stages_done, practised) => {
  expect(isPracticeDay({ minutes, stages_done }, 3)).toBe(practised);
});

// 6 January has only three minutes and never counts. On the 12th and 26th a new week begins
// without practice, so the week before is shown; a day later, on the 13th, the count is 0. A date
// before the link is treated as the day of issue, which gives 2.
test.each([
  ['2026-01-11', 2],
  ['2026-01-12', 2],
  ['2026-01-13', 0],
  ['2026-01-19', 1],
  ['2026-01-26', 1],
  ['2026-02-02', 0],
  ['2025-12-31', 2],
])('on %s a link of 5 January has %i days of practice in "this week"', (today, count) => {
  const day = (date: string, minutes: number) => ({ date, minutes, stages_done: [] });
  const days = [
    day('2026-01-05', 10),
    day('2026-01-06', 3),
    day('2026-01-07', 12),
    day('2026-01-19', 12),
  ];
  const plan = { issued_on: '2026-01-05', pack: 'HP_WEEK', track: 'B1' } as const;
  expect(daysPractisedThisWeek(plan, days, today)).toBe(count);
});

// Six days after issue a link is still fresh, and the seventh makes it old.
test('a link is old after a week; a phone whose date is behind counts no days', () => {
  expect(isOldPractice('2026-03-01', '2026-03-07')).toBe(false);
  expect(isOldPractice('2026-03-01', '2026-03-08')).toBe(true);
  expect(daysSinceIssue('2026-03-01', '2026-02-20')).toBe(0);
});

// A gap of 12 seconds is credited as 5, and a clock that went back gives 0 instead of a negative
// time.
test('time counts only while the family practises, not while the phone sleeps', () => {
  expect(creditedMs(1000, 1900, true)).toBe(900);
  expect(creditedMs(1000, 13_000, true)).toBe(5000);
  expect(creditedMs(1000, 500, true)).toBe(0);
  expect(creditedMs(1000, 1900, false)).toBe(0);
  expect(practiceTimeText(3.7, 12, 15)).toBe('03 / 12 min (Cap 15m)');
});

// The stubs 0 and 1 give the ends of both ranges. Spaces around the answer and leading zeros pass,
// but a decimal point or a space inside doesn't.
test('a grown-up answers a sum that a small child cannot', () => {
  expect(grownUpQuestion(() => 0)).toEqual({ a: 11, b: 2 });
  expect(grownUpQuestion(() => 1)).toEqual({ a: 99, b: 9 });
  const answers = (typed: string) => checkGrownUpAnswer({ a: 37, b: 4 }, typed);
  expect(['148', ' 148 ', '0148'].every(answers)).toBe(true);
  expect(['148.0', '1 48', '', '147'].some(answers)).toBe(false);
});

// A null level and levels missing from the array read the same.
test('a family reads its child’s skills in five lines', () => {
  expect(skillRows(['STRONG', null]).map(({ label, text }) => `${label}: ${text}`)).toEqual([
    '1. Letters: Strong',
    '2. Sounds: Not checked yet',
    '3. Blend: Not checked yet',
    '4. Read: Not checked yet',
    '5. Understand: Not checked yet',
  ]);
});
