/*
 * Pins down what a phonics team is taught or reviews in a given week, how long ago a child last
 * met a skill, and how a skill reads in its record. The skills come from the built-in lessons
 * through lessonSkillsFor, and quizContextFor then looks them up for each session that the child
 * came to.
 */
import { expect, test } from 'vitest';
import { aChild, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { lessonSkillsFor, quizContextFor, skillLabel } from './week-skills.ts';

const skillsOf = lessonSkillsFor(aClub());
const child = aChild({ current_group: 'UGO_A1' });
const saturday = (week_number: number, session_date: string, status: 'P' | 'A' = 'P') =>
  aSession({ week_number, session_date, attendance_records: marks({ 'child-1': status }) });
const SESSIONS = [
  saturday(2, '2026-01-17'),
  saturday(3, '2026-01-24', 'A'),
  saturday(4, '2026-01-31'),
];

test('each team meets the skills of its lesson; a week without one goes by its new sounds', () => {
  expect(skillsOf('UGO', 2)).toEqual({ taught: ['PHONEME_a', 'PHONEME_s'], reviewed: [] });
  expect(skillsOf('UGO', 5)?.reviewed).toHaveLength(6);
  expect(skillsOf('ENYI', 5)).toBeNull();
  expect(skillsOf('UGO', 26)?.taught).toEqual(
    expect.arrayContaining(['PHONEME_qu', 'PHONEME_ou', 'BLEND_CVC', 'CODA_ND']),
  );
});

// The second session has the child away and the quiz day itself is left out, so on 2026-01-31 the
// last lesson on PHONEME_s is that of 2026-01-17, 14 days back.
test.each([
  ['PHONEME_s', '2026-01-31', 'REVIEW_14D_PLUS', 14],
  ['PHONEME_s', '2026-01-24', 'REVIEW_7D', 7],
  ['PHONEME_s', '2026-01-17', 'SAME_DAY_LEARN', 0],
  ['PHONEME_p', '2026-02-01', 'REVIEW_SHORT', 1],
  ['PHONEME_t', '2026-02-07', 'REVIEW_7D', 7],
])('%s on %s counts as %s', (skill, date, quiz_context, days_since_last_taught) => {
  expect(quizContextFor(child, skill, date, SESSIONS, skillsOf)).toMatchObject({
    quiz_context,
    days_since_last_taught,
  });
});

test.each([
  ['PHONEME_oo_long', 'Sound oo long'],
  ['BLEND_CVC', 'Blending short words'],
  ['CODA_NT', 'End sounds nt'],
  ['TRICKY_WAS', 'Tricky word “was”'],
  ['SYNTAX_PLURAL_S', 'Grammar: plural s'],
  ['NEW_SKILL', 'NEW_SKILL'],
])('%s reads “%s”', (skill, label) => {
  expect(skillLabel(skill)).toBe(label);
});
