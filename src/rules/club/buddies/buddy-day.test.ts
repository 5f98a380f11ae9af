/*
 * Checks that a saved buddy plan is fitted anew when a child leaves during an open session, but
 * stays as it was once the session has ended.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aSession, marks } from '../../../testing/club/club.ts';
import { buddyDayOf, withBuddyEdit } from './buddy-day.ts';

test('the pairs of an ended session stay when a child leaves the club', () => {
  const child = (student_id: string) =>
    aChild({ student_id, learner_code: student_id, age_years: 9, team_id: 'class-1' });
  const session = aSession({ attendance_records: marks({ ada: 'P', eze: 'P', obi: 'P' }) });
  const club = {
    students: ['ada', 'eze', 'obi'].map(child),
    sessions: [session],
    teams: [aClass()],
  };
  const now = '2026-01-17T10:00:00.000Z';
  // Saved while all three children are present and active.
  const saved = withBuddyEdit(session, club, { type: 'SAVE' }, now);
  const [ada, ...others] = club.students;
  const later = { ...club, students: [{ ...ada!, active: false }, ...others] };
  // The session is still open, so ada no longer counts as present and the plan must be fitted to
  // eze and obi. With ended_at set, as below, she counts again.
  expect(buddyDayOf(saved, later).isSaved).toBe(false);
  expect(buddyDayOf({ ...saved, ended_at: now }, later)).toMatchObject({
    isSaved: true,
    plan: saved.buddy_plan!,
  });
});
