import { expect, test } from 'vitest';
import { aChild, marks } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { expectedChildren } from './present-children.ts';

const child = (student_id: string, consecutive_absences = 0) =>
  aChild({ student_id, learner_code: student_id, consecutive_absences });

test.each([
  { when: 'a week after', week: 11, coming: ['a', 'b', 'd'] },
  { when: 'when one Saturday fell out', week: 12, coming: ['a', 'b', 'd'] },
  {
    when: 'after holidays, though a Saturday in them was planned',
    week: 13,
    coming: ['a', 'b', 'c', 'd'],
  },
])('who has stopped coming is counted on again only after holidays: $when', ({ week, coming }) => {
  const students = [child('a'), child('b'), child('c', 2), child('d'), child('e')];
  const sessions = [sessionOfWeek(9), sessionOfWeek(10, { c: 'A' }), sessionOfWeek(12)];
  const next = sessionOfWeek(week, { e: 'A' });
  const expected = expectedChildren(next, students, [...sessions, next]);
  expect(expected.map(({ student_id }) => student_id)).toEqual(coming);
});

test('who sent word for a Saturday that then fell out hasn’t missed it', () => {
  const attendance_records = marks({ a: 'A' }, saturdayOf(9));
  const sessions = [
    sessionOfWeek(9, { a: 'A', b: 'P' }),
    sessionOfWeek(10, {}, { attendance_records }),
  ];
  const students = [child('a', 2), child('b')];
  expect(expectedChildren(sessionOfWeek(11), students, sessions)).toEqual(students);
});

test('a new child whom a phone has checked in, and only that phone knows, is no check-in of the others', () => {
  const students = [child('a'), child('b')];
  const expectedOf = (ids: Record<string, 'P'>) => {
    const session = sessionOfWeek(9, ids);
    return expectedChildren(session, students, [session]);
  };
  expect(expectedOf({ newcomer: 'P' })).toEqual(students);
  expect(expectedOf({ newcomer: 'P', a: 'P' })).toEqual([students[0]]);
});
