/*
 * Tries one change at a time on a small list of profiles and expects the name of the rule it
 * breaks, or null when it may go ahead.
 */
import { expect, test } from 'vitest';
import { checkTeacherList, type ListedTeacher, type TeacherListChange } from './teacher-list.ts';

const ada: ListedTeacher = { teacher_id: 'ada', seat: 'T1', roles: ['TEACHER', 'ADMIN'] };
/**
 * Has neither a seat nor the admin role: added once more under an empty id, it shows that two
 * profiles without a seat don't clash.
 */
const obi: ListedTeacher = { teacher_id: 'obi', seat: null, roles: ['TEACHER'] };
const admin2: ListedTeacher = { teacher_id: 'eze', seat: 'T2', roles: ['ADMIN'] };

test.each<[string, ListedTeacher[], TeacherListChange, string | null]>([
  ['the only profile stays', [ada], { kind: 'delete', teacher_id: 'ada' }, 'LAST_TEACHER'],
  ['the only admin stays', [ada, obi], { kind: 'delete', teacher_id: 'ada' }, 'NO_ADMIN_LEFT'],
  ['one of two admins may go', [ada, admin2], { kind: 'delete', teacher_id: 'ada' }, null],
  [
    'a profile deleted elsewhere cannot be changed',
    [ada],
    { kind: 'update', teacher: obi },
    'UNKNOWN_TEACHER',
  ],
  [
    'the only admin keeps that role',
    [ada, obi],
    { kind: 'update', teacher: { ...ada, roles: ['TEACHER'] } },
    'NO_ADMIN_LEFT',
  ],
  [
    'a seat belongs to one profile',
    [ada, obi],
    { kind: 'update', teacher: { ...obi, seat: 'T1' } },
    'SEAT_TAKEN',
  ],
  [
    'several profiles may have no seat',
    [ada, obi],
    { kind: 'add', teacher: { ...obi, teacher_id: '' } },
    null,
  ],
])('%s', (_title, teachers, change, rule) => {
  // Deleting the only profile would also leave no admin, so the first case fixes which of the two
  // rules is reported.
  expect(checkTeacherList(teachers, change)).toBe(rule);
});
