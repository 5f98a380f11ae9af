/*
 * Tests how a phone with several class plans decides whom to ask about, whether the opened link is
 * an earlier one, and whether a lesson was missed. The plans are dated in January 2026 from their
 * week numbers, so the gaps between links follow from the `weeks` arrays.
 */
import { expect, test } from 'vitest';
import { aPayload } from '../../testing/course/home-plans.ts';
import type { LessonId } from '../model/lesson-ids.ts';
import type { Track } from '../model/tracks.ts';
import type { HomePlan } from './home-payload.ts';
import { isEarlierPractice, missedLesson, plansInUse } from './phone-plans.ts';

/** A class's plan after its links of these weeks were opened, each a Monday's. */
function aPlan(level: Track, weeks: number[], lessons: LessonId[]): HomePlan {
  // Weeks stand in the order of opening, so the last one is the current link and need not be the
  // highest.
  const week = weeks.at(-1)!;
  // Week 1 gives 5 January, week 3 the 19th; a last week above 4 would give no valid January date.
  const issued_on = `2026-01-${String(7 * week - 2).padStart(2, '0')}`;
  const payload = aPayload({ level, week, lesson: lessons.at(-1)!, issued_on });
  return { level, kind: 'CLASS', raw: `k=${week}`, payload, saved_at: '', weeks, lessons };
}

const lastWeek = aPlan('B1', [2], ['L02']);
const sister = aPlan('INT', [2, 3], ['L02', 'L03']);
const thisWeek = aPlan('B2', [2, 3], ['L02', 'L03']);

// The links of weeks 1 and 3 lie exactly 14 days apart, which is just enough to count as having
// left.
test('nobody is asked about a class that the child left, and its last link is an earlier practice', () => {
  const left = aPlan('B1', [1], ['L01']);
  const plans = [left, thisWeek, sister];
  expect(plansInUse(plans, thisWeek)).toEqual([thisWeek, sister]);
  // Its link was opened again.
  expect(plansInUse(plans, left)).toEqual(plans);
  expect(plans.map(plan => isEarlierPractice(plan, plans, '2026-01-20'))).toEqual([
    true,
    false,
    false,
  ]);
});

// In the third row L02 stands directly before the last lesson, so nothing was missed; in the
// fourth it stands further back and doesn't count. In the fifth another class has an older link,
// while the brother's link in the sixth has the same date.
test.each([
  ['last week’s link was never opened', aPlan('B1', [1, 3], ['L01', 'L03']), [], true],
  ['last week’s link was opened', thisWeek, [], false],
  ['nobody met last week', aPlan('B1', [1, 3], ['L02', 'L03']), [], false],
  ['it was opened a season ago', aPlan('B1', [1, 3], ['L02', 'L12', 'L01', 'L03']), [], true],
  ['the child was in another class', aPlan('B2', [3], ['L03']), [lastWeek, sister], false],
  ['a brother’s first link comes', aPlan('B2', [3], ['L03']), [aPlan('B1', [3], ['L03'])], true],
])('%s: a book was missed: %s', (_, plan, others, missed) => {
  expect(missedLesson(plan, 'L02', [...others, plan])).toBe(missed);
});

// In the last row week 1 follows week 24: the gap of 23 is more than the eight weeks kept, so the
// higher weeks don't make this link an earlier one.
test.each([
  ['last week’s link, opened after this week’s', [1, 3, 2], '2026-01-21', true],
  ['the newest link, late in a week without a club', [2, 3], '2026-01-28', false],
  ['the first link of a new club year', [23, 24, 1], '2026-01-17', false],
])('%s (weeks %j, on %s) is an earlier practice: %s', (_, weeks, today, isEarlier) => {
  const plan = aPlan('B1', weeks, ['L02']);
  expect(isEarlierPractice(plan, [plan], today)).toBe(isEarlier);
});
