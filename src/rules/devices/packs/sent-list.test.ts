import { expect, test } from 'vitest';
import { aChild, aClass, aSession, marks } from '../../../testing/club/club.ts';
import { AUTO_TEAM_STAMP } from '../../club/classes/default-teams.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { type ListedClub, lacksNews, listDigest } from './sent-list.ts';

const SATURDAY = '2026-02-14';
const NOON = new Date(`${SATURDAY}T12:00`);
const club: ListedClub = {
  students: [aChild({ student_id: 'ada' }), aChild({ student_id: 'obi', learner_code: 'ZLM-002' })],
  teams: [],
  sessions: [
    aSession({ session_date: SATURDAY, attendance_records: marks({ ada: 'P', obi: 'A' }) }),
  ],
};
const withAda = (fields: Partial<Student>): ListedClub => ({
  ...club,
  students: club.students.map(child =>
    child.student_id === 'ada' ? { ...child, ...fields } : child,
  ),
});
const withSession = (fields: Partial<ClassSession>): ListedClub => ({
  ...club,
  sessions: club.sessions.map(held => ({ ...held, ...fields })),
});

test.each<[string, ListedClub, boolean]>([
  ['nothing has changed', club, false],
  [
    'a name and its stamp',
    withAda({ display_name: 'Ada N.', updated_at: '2026-02-14T11:59:00.000Z' }),
    false,
  ],
  ['a level from a phone, with the old stamp', withAda({ current_group: 'ENYI_C' }), true],
  ['a class that nobody has made by hand', { ...club, teams: [aClass(AUTO_TEAM_STAMP)] }, true],
  ['a new child', { ...club, students: [...club.students, aChild({ student_id: 'eze' })] }, true],
  ['a late child', withSession({ attendance_records: marks({ ada: 'P', obi: 'P' }) }), true],
  [
    'a late child after the session',
    withSession({ ended_at: SATURDAY, attendance_records: [] }),
    false,
  ],
])('phones with the last list: %s', (_, now, lacks) => {
  const sent = { at: `${SATURDAY}T09:00:00.000Z`, digest: listDigest(club, SATURDAY) };
  expect(lacksNews(sent, now, NOON)).toBe(lacks);
});

test('a list is good for the next session until its check-in begins', () => {
  const sent = { at: '', digest: listDigest(club, SATURDAY) };
  const nextWeek = new Date('2026-02-21T12:00');
  const next = aSession({ class_session_id: 'next', session_date: '2026-02-21' });
  const withNext = (fields: Partial<ClassSession>) => ({
    ...club,
    sessions: [...club.sessions, { ...next, ...fields }],
  });
  expect(lacksNews(sent, withNext({}), nextWeek)).toBe(false);
  expect(lacksNews(sent, withNext({ attendance_records: marks({ obi: 'P' }) }), nextWeek)).toBe(
    true,
  );
});

test('of a list from an older version only the time is known', () => {
  const sentAt = (at: string) => lacksNews({ at }, club, NOON);
  expect([sentAt(''), sentAt('2026-02-14T11:00:00.000Z')]).toEqual([true, false]);
  const placed = withAda({ last_assessed_at: '2026-02-14T11:30:00.000Z' });
  expect(lacksNews({ at: '2026-02-14T11:00:00.000Z' }, placed, NOON)).toBe(true);
});
