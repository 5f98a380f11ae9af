/*
 * Pins the course calendar, in which each group takes four weeks: three that teach two sounds
 * each, then a review of all six. A table walks the built-in plan through its states. The later
 * tests run the same arithmetic on a club's own plan and on the values a session stores.
 */
import { expect, test } from 'vitest';
import { phonicsPlanOf, phonicsWeek, sspTargets, teamPhonicsWeek } from './phonics-weeks.ts';

const groups1 = 's a t i p n';
const groups1to3 = `${groups1} c_k e h r m d g o u l f b`;

// The last column is the mastered sounds joined by spaces, or null where only the full count of 42
// is checked. UGO starts in week 2, so week 4 has two weeks elapsed: four sounds mastered, the
// last two current.
test.each([
  ['UGO', 1, { status: 'NOT_STARTED', course_week: null }, ''],
  ['UGO', 2, { status: 'TEACHING', course_week: 1, jolly_group: 1, current: ['s', 'a'] }, ''],
  ['UGO', 4, { status: 'TEACHING', course_week: 3, current: ['p', 'n'] }, 's a t i'],
  ['UGO', 5, { status: 'REVIEW', course_week: 4, jolly_group: 1, current: [] }, groups1],
  ['UGO', 6, { status: 'TEACHING', jolly_group: 2, current: ['c_k', 'e'] }, groups1],
  ['UGO', 29, { status: 'REVIEW', jolly_group: 7 }, null],
  ['UGO', 30, { status: 'COMPLETE', course_week: 29, jolly_group: null }, null],
  ['ODUM', 1, { status: 'NOT_STARTED' }, groups1to3],
  ['ODUM', 2, { status: 'TEACHING', current: ['ai', 'j'] }, groups1to3],
  ['ODUM', 18, { status: 'COMPLETE' }, null],
  ['ENYI', 9, { status: 'NO_PLAN', course_week: null }, ''],
] as const)('%s in club week %i', (team, week, expected, mastered) => {
  const position = teamPhonicsWeek(null, team, week);
  expect(position).toMatchObject(expected);
  if (mastered === null) expect(position.mastered).toHaveLength(42);
  else expect(position.mastered.join(' ')).toBe(mastered);
  expect(position.is_spiral_review_week).toBe(position.status === 'REVIEW');
});

test('a club follows its own phonics plan', () => {
  const phonics_plan = { UGO: null, ODUM: null, ENYI: { start_week: 5, start_jolly_group: 7 } };
  expect(teamPhonicsWeek({ phonics_plan }, 'ENYI', 7).current).toEqual(['er', 'ar']);
  // Four weeks after start week 5 the group would be 8, past the last one.
  expect(phonicsWeek(phonics_plan.ENYI, 9).status).toBe('COMPLETE');
});

test('a new session stores the sounds of the teams that follow the course', () => {
  const plan = phonicsPlanOf(undefined);
  expect(sspTargets(plan, 4)).toEqual({
    ssp_target_phonemes: ['p', 'n'],
    is_spiral_review_week: false,
    ssp_targets_by_team: { UGO: ['p', 'n'], ODUM: ['ee', 'or'] },
    ssp_review_by_team: { UGO: false, ODUM: false },
  });
  // A review week has no current sounds, so the stored targets are empty and only the flag marks
  // it.
  expect(sspTargets(plan, 5)).toEqual({
    ssp_target_phonemes: [],
    is_spiral_review_week: true,
    ssp_targets_by_team: { UGO: [], ODUM: [] },
    ssp_review_by_team: { UGO: true, ODUM: true },
  });
  // The top-level fields mirror UGO alone, so they stay empty and false although ODUM is in
  // review.
  expect(sspTargets({ ...plan, UGO: null }, 5)).toMatchObject({
    ssp_target_phonemes: [],
    is_spiral_review_week: false,
  });
});
