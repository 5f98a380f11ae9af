import { expect, test } from 'vitest';
import { aChild, aClass, aSession, marks } from '../../../testing/club/club.ts';
import { wasClassAway } from '../../model/classes-away.ts';
import { noteClassesAway } from './note-classes-away.ts';

const teams = [aClass(), aClass({ team_id: 'class-2', name: 'Moon', level: 'B2' })];
const students = [
  aChild({ student_id: 'ada', team_id: 'class-1' }),
  aChild({ student_id: 'obi', team_id: 'class-2' }),
];
type Marks = Parameters<typeof marks>[0];
const held = (session_date: string, statuses: Marks) =>
  aSession({
    class_session_id: session_date,
    session_date,
    attendance_records: marks(statuses, session_date),
  });

test.each<[string, [day: string, statuses: Marks][], boolean]>([
  ['came the day before instead', [['2026-01-23', { ada: 'P' }]], true],
  [
    'came on this weekday, too',
    [
      ['2026-01-17', { ada: 'P' }],
      ['2026-01-23', { ada: 'P' }],
    ],
    false,
  ],
  ['came on this weekday, and was forgotten today', [['2026-01-17', { ada: 'P' }]], false],
  [
    'came with all on the first day, and has had another day since',
    [
      ['2026-01-10', { ada: 'P', obi: 'P' }],
      ['2026-01-17', { obi: 'P' }],
      ['2026-01-18', { ada: 'P' }],
    ],
    true,
  ],
  [
    'came on a Sunday once, as it rained on Saturday',
    [
      ['2026-01-10', { ada: 'P', obi: 'P' }],
      ['2026-01-18', { ada: 'P', obi: 'P' }],
    ],
    false,
  ],
  // Some adults never take the attendance of their class.
  ['was never marked', [['2026-01-17', { obi: 'P' }]], false],
])('a class without any mark, which %s', (_, earlier, isAway) => {
  const before = held('2026-01-24', {});
  const sessions = [...earlier.map(([day, statuses]) => held(day, statuses)), before];
  const after = held('2026-01-24', { obi: 'P' });
  const noted = noteClassesAway(before, after, { students, teams, sessions }, after.updated_at);
  expect(wasClassAway([noted], 'class-1')).toBe(isAway);
  expect(wasClassAway([noted], 'class-2')).toBe(false);
});
