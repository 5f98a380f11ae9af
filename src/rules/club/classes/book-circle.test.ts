/*
 * Checks that `mayHaveBookCircle` goes by the children checked in, and by all students while
 * nobody is marked.
 */
import { expect, test } from 'vitest';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import { mayHaveBookCircle } from './book-circle.ts';

test('a club has a Book Circle when a mentor is here, or may still come', () => {
  const students = [
    aChild({ student_id: 'ada', current_group: 'ENYI_C', mentor_since: '2026-01-10' }),
    aChild({ student_id: 'obi' }),
  ];
  const withMarks = (came: Parameters<typeof marks>[0]) =>
    mayHaveBookCircle(students, aSession({ attendance_records: marks(came) }));
  expect([withMarks({}), withMarks({ ada: 'P', obi: 'P' })]).toEqual([true, true]);
  // Ada, the one mentor, is absent, so being on the club's list no longer counts.
  expect(withMarks({ ada: 'A', obi: 'P' })).toBe(false);
  expect(mayHaveBookCircle([students[1]!], aSession())).toBe(false);
});
