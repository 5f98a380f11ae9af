import { expect, test } from 'vitest';
import { anAttempt } from '../../../testing/assessment/class-notes.ts';
import { aChild } from '../../../testing/club/club.ts';
import { JOLLY_GROUPS } from '../../course/words/phonemes.ts';
import { phonicsPlanOf } from '../../course/words/phonics-weeks.ts';
import type { Student } from '../../model/student.ts';
import { type GroupOfChild, masteryWatchUpdates } from './mastery-watch.ts';
import type { WeekSkillsOf } from './week-skills.ts';

const GROUP_1 = JOLLY_GROUPS[0]!.map(id => `PHONEME_${id}`);

/** Group 1 also teaches two endings, so eight skills are judged. */
const skillsFor: WeekSkillsOf = (_, week) =>
  week === 4 ? { taught: ['BLEND_CVC', 'CODA_NT', 'CODA_ST'], reviewed: [] } : null;

const watched = (
  mastered: readonly string[],
  week: number,
  fields: Partial<Student> = {},
  groupOf?: GroupOfChild,
) =>
  masteryWatchUpdates({
    students: [
      aChild({ current_group: 'UGO_A1', active_flags: ['FLAG_ABSENT_CATCHUP'], ...fields }),
    ],
    attempts: mastered.map(skill_id => anAttempt({ skill_id, quiz_context: 'REVIEW_14D_PLUS' })),
    plan: phonicsPlanOf(null),
    week,
    skillsFor,
    at: '2026-02-07T10:00:00.000Z',
    groupOf,
  }).get('child-1');

test('a child who holds three quarters of the finished group is watched', () => {
  expect(watched(GROUP_1, 5)).toEqual({
    active_flags: ['FLAG_PROMOTION_WATCH', 'FLAG_ABSENT_CATCHUP'],
    mastery_watch: { jolly_group: 1, set_at: '2026-02-07T10:00:00.000Z' },
  });
  expect(watched(GROUP_1.slice(1), 5)).toBeUndefined();
});

test('a group is judged from its review week on, and once', () => {
  expect(watched(GROUP_1, 4)).toBeUndefined();
  expect(watched(GROUP_1, 7)?.mastery_watch.jolly_group).toBe(1);
  const mastery_watch = { jolly_group: 1, set_at: '2026-02-07T10:00:00.000Z' };
  expect(watched(GROUP_1, 7, { mastery_watch })).toBeUndefined();
});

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

test('a class with lessons of its own is judged on the sounds that it has had, and on what it showed in its level', () => {
  const group2 = JOLLY_GROUPS[1]!.map(id => `PHONEME_${id}`);
  const since = (date: string) => () => ({ group: 2, since: `${date}T00:00:00.000Z` });
  expect(watched(group2.slice(1), 5, {}, since('2026-01-05'))?.mastery_watch.jolly_group).toBe(2);
  expect(watched(group2.slice(2), 5, {}, since('2026-01-05'))).toBeUndefined();
  expect(watched(group2, 5, {}, since('2026-02-02'))).toBeUndefined();

  // Once for each group, and not for an earlier one.
  const watch = (jolly_group: number) => ({
    mastery_watch: { jolly_group, set_at: '2026-01-07T10:00:00.000Z' },
  });
  expect(watched(group2, 5, watch(1), since('2026-01-05'))).toBeDefined();
  expect(watched(group2, 5, watch(2), since('2026-01-05'))).toBeUndefined();
  expect(watched(group2, 5, watch(3), since('2026-01-05'))).toBeUndefined();
  expect(watched(group2, 5, watch(3), since('2026-01-09'))).toBeDefined();
});
