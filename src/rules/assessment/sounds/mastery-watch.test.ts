/*
 * Checks when a child is put on the mastery watch for the sound group that the team last finished.
 * The helper gives one child a single passed review after 14 days or more for each skill named,
 * which is enough for durable mastery. It then runs the watch for a given week and returns that
 * child's update, or undefined when there is none.
 */
import { expect, test } from 'vitest';
import { anAttempt } from '../../../testing/assessment/class-notes.ts';
import { aChild } from '../../../testing/club/club.ts';
import { JOLLY_GROUPS } from '../../course/words/phonemes.ts';
import { phonicsPlanOf } from '../../course/words/phonics-weeks.ts';
import type { Student } from '../../model/student.ts';
import { masteryWatchUpdates } from './mastery-watch.ts';
import type { WeekSkillsOf } from './week-skills.ts';

const GROUP_1 = JOLLY_GROUPS[0]!.map(id => `PHONEME_${id}`);

/** Group 1 also teaches two endings, so eight skills are judged. */
const skillsFor: WeekSkillsOf = (_, week) =>
  week === 4 ? { taught: ['BLEND_CVC', 'CODA_NT', 'CODA_ST'], reviewed: [] } : null;

const watched = (mastered: readonly string[], week: number, fields: Partial<Student> = {}) =>
  masteryWatchUpdates({
    students: [
      aChild({ current_group: 'UGO_A1', active_flags: ['FLAG_ABSENT_CATCHUP'], ...fields }),
    ],
    attempts: mastered.map(skill_id => anAttempt({ skill_id, quiz_context: 'REVIEW_14D_PLUS' })),
    plan: phonicsPlanOf(null),
    week,
    skillsFor,
    at: '2026-02-07T10:00:00.000Z',
  }).get('child-1');

// Six of eight skills are exactly 0.75, which is enough; five of eight are 0.625, which is not.
// The new flag comes first because flags follow the order of LEARNER_FLAGS.
test('a child who holds three quarters of the finished group is watched', () => {
  expect(watched(GROUP_1, 5)).toEqual({
    active_flags: ['FLAG_PROMOTION_WATCH', 'FLAG_ABSENT_CATCHUP'],
    mastery_watch: { jolly_group: 1, set_at: '2026-02-07T10:00:00.000Z' },
  });
  expect(watched(GROUP_1.slice(1), 5)).toBeUndefined();
});

test('a group is judged from its review week on, and once', () => {
  // In week 4 the team is still learning group 1.
  expect(watched(GROUP_1, 4)).toBeUndefined();
  expect(watched(GROUP_1, 7)?.mastery_watch.jolly_group).toBe(1);
  const mastery_watch = { jolly_group: 1, set_at: '2026-02-07T10:00:00.000Z' };
  // A stored watch for the same group stops a second update.
  expect(watched(GROUP_1, 7, { mastery_watch })).toBeUndefined();
});

// The child has mastered every sound, so only the missing finished group can explain the empty
// result.
test('a team that began with group 4 has finished nothing while it learns group 4', () => {
  expect(
    watched(
      JOLLY_GROUPS.flat().map(id => `PHONEME_${id}`),
      3,
      { current_group: 'ODUM_B' },
    ),
  ).toBeUndefined();
  expect(watched(GROUP_1, 5, { active: false })).toBeUndefined();
});
