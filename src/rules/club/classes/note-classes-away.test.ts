/*
 * Builds clubs from dated attendance and checks which classes a session notes as away, and which
 * children as those of another day. `noteClassesAway` takes a session before and after a mark,
 * with the club's records, and returns it with its notes; `withOtherDaysNoted` returns a list of
 * noted sessions, which may be earlier than the one passed. Much hangs on the weekday: 10, 17 and
 * 24 January 2026 are Saturdays, the 16th and 23rd Fridays, the 6th and 13th Tuesdays, the 8th and
 * 15th Thursdays.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aSession, marks } from '../../../testing/club/club.ts';
import { idsOfOtherDay } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { wasClassAway } from '../../model/classes-away.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { noteClassesAway, withOtherDaysNoted } from './note-classes-away.ts';

const teams = [aClass(), aClass({ team_id: 'class-2', name: 'Moon', level: 'B2' })];
/**
 * With one child in each class, a mark of ada speaks for class-1 and one of obi for class-2.
 */
const students = [
  aChild({ student_id: 'ada', team_id: 'class-1' }),
  aChild({ student_id: 'obi', team_id: 'class-2' }),
];
type Marks = Parameters<typeof marks>[0];
/**
 * The date is also the id, so two calls with the same date give two states of one session.
 */
const held = (session_date: string, statuses: Marks) =>
  aSession({
    class_session_id: session_date,
    session_date,
    week_number: weekNumberOf(session_date, '2026-01-03'),
    attendance_records: marks(statuses, session_date),
  });

// The rows give the other sessions and whether class-1 is away on Saturday, 24 January, when obi
// alone is marked. A single Friday or Sunday without obi's class is enough for that; days shared
// with it are not. A class that was never marked does not count as away.
test.each<[string, [day: string, statuses: Marks][], boolean]>([
  ['came the day before instead', [['2026-01-23', { ada: 'P' }]], true],
  [
    'came on both days with the others',
    [
      ['2026-01-17', { ada: 'P', obi: 'P' }],
      ['2026-01-23', { ada: 'P', obi: 'P' }],
    ],
    false,
  ],
  [
    'came with all at first, and then the day before without them',
    [
      ['2026-01-17', { ada: 'P', obi: 'P' }],
      ['2026-01-23', { ada: 'P' }],
    ],
    true,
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
  [
    'came on a Sunday in a month of rainy Saturdays',
    [
      ['2026-01-03', { ada: 'P', obi: 'P' }],
      ['2026-01-18', { ada: 'P', obi: 'P' }],
    ],
    false,
  ],
  // Some adults never take the attendance of their class.
  ['was never marked', [['2026-01-17', { obi: 'P' }]], false],
  [
    'was never marked, also in the week with an extra day',
    [
      ['2026-01-17', { obi: 'P' }],
      ['2026-01-28', {}],
    ],
    false,
  ],
])('a class without any mark, which %s', (_, earlier, isAway) => {
  const before = held('2026-01-24', {});
  // The records still hold the day without marks, while `after` has them. In the last row 28
  // January follows the day under test, so the list is not in order of date.
  const sessions = [...earlier.map(([day, statuses]) => held(day, statuses)), before];
  const after = held('2026-01-24', { obi: 'P' });
  const noted = noteClassesAway(before, after, { students, teams, sessions }, after.updated_at);
  expect(wasClassAway([noted], 'class-1')).toBe(isAway);
  expect(wasClassAway([noted], 'class-2')).toBe(false);
});

test('a child marked absent by name was missing, also on its second Friday away', () => {
  const before = held('2026-01-23', {});
  const sessions = [
    held('2026-01-16', { ada: 'A', obi: 'P' }),
    held('2026-01-17', { ada: 'P', obi: 'P' }),
    before,
  ];
  // ada came on Saturday the 17th, but an `A` by name wins over the guess that the child belongs
  // to another day.
  const after = held('2026-01-23', { ada: 'A', obi: 'P' });
  const noted = noteClassesAway(before, after, { students, teams, sessions }, after.updated_at);
  expect(wasClassAway([noted], 'class-1')).toBe(true);
  expect(idsOfOtherDay(noted).size).toBe(0);
});

test('a class keeps its own day though a sister of somebody comes on another, too', () => {
  const moon = ['obi', 'uche', 'temi'].map(id => aChild({ student_id: id, team_id: 'class-2' }));
  const club = {
    students: [students[0]!, ...moon],
    teams,
    sessions: [
      held('2026-01-17', { ada: 'P' }),
      held('2026-01-21', { obi: 'P', uche: 'P', temi: 'P' }),
    ],
  };
  // The three of Moon came on Wednesday, and obi alone comes along today, which does not make it a
  // day of the class. Being here, obi is left out of the ids, which are expected in alphabetical
  // order.
  const after = held('2026-01-24', { ada: 'P', obi: 'P' });
  const noted = noteClassesAway(held('2026-01-24', {}), after, club, after.updated_at);
  expect(wasClassAway([noted], 'class-2')).toBe(true);
  expect([...idsOfOtherDay(noted)]).toEqual(['temi', 'uche']);
});

test('where some of a class are marked absent by name on an extra day, its lesson waits and they were missing', () => {
  const bola = aChild({ student_id: 'bola', team_id: 'class-1' });
  const sessions = [held('2026-01-17', { ada: 'P', bola: 'P', obi: 'P' })];
  const club = { students: [...students, bola], teams, sessions };
  // bola has no mark, yet is not put down to another day either: one `A` in the class is enough
  // for that.
  const after = held('2026-01-21', { ada: 'A', obi: 'P' });
  const noted = noteClassesAway(held('2026-01-21', {}), after, club, after.updated_at);
  expect(wasClassAway([noted], 'class-1')).toBe(true);
  expect(idsOfOtherDay(noted).size).toBe(0);
});

test.each([
  ['goes on with the other class of its level', 'B1', false],
  ['has its lesson next time where it is the only one of its level', 'B2', true],
] as const)('a class that nobody marked on a make-up day %s', (_, level, isAway) => {
  const club = {
    students,
    teams: [teams[0]!, { ...teams[1]!, level }],
    sessions: ['2026-01-10', '2026-01-17'].map(day => held(day, { ada: 'P', obi: 'P' })),
  };
  // A Friday after two shared Saturdays. With both classes at B1, class-1 goes on with obi's
  // class; with obi's class at B2 nobody had the lesson of class-1, so it is noted as away.
  const after = held('2026-01-23', { obi: 'P' });
  const noted = noteClassesAway(held('2026-01-23', {}), after, club, after.updated_at);
  expect(wasClassAway([noted], 'class-1')).toBe(isAway);
});

test('a new child who turns out to have the level of a class that is away had no lesson of it', () => {
  const placed = {
    current_group: 'ODUM_B',
    group_assigned_at: '2026-01-24T11:00:00.000Z',
  } as const;
  const older = aClass({ team_id: 'class-3', name: 'Sky', level: 'INT' });
  const club = {
    students: [
      ...students,
      aChild({ student_id: 'uche', team_id: 'class-3' }),
      aChild({ student_id: 'new', team_id: null, ...placed }),
    ],
    teams: [...teams, older],
    sessions: [held('2026-01-17', { ada: 'P', obi: 'P', uche: 'P' })],
  };
  // uche is absent and the other two classes are here, so the one new child does not stand for
  // Sky.
  const after = held('2026-01-24', { ada: 'P', obi: 'P', uche: 'A', new: 'P' });
  const noted = noteClassesAway(after, after, club, after.updated_at);
  expect(wasClassAway([noted], 'class-3')).toBe(true);
});

// In both rows ada is absent and `new` is the one child here. From the 17th to the 24th the
// weekday stays Saturday, and the newcomer counts for the class. From the 6th to the 8th it
// changes from Tuesday to Thursday, and class-1 is away.
test.each([
  ['where no child of a class is here, the new ones are given its lesson', '17', '24', false],
  ['who begins on a second weekday stands for no class of the first one', '06', '08', true],
])('%s', (_, before, day, isAway) => {
  const placed = {
    current_group: 'UGO_A1',
    group_assigned_at: `2026-01-${day}T11:00:00.000Z`,
  } as const;
  const club = {
    students: [
      aChild({ student_id: 'ada', team_id: 'class-1' }),
      aChild({ student_id: 'new', team_id: null, ...placed }),
    ],
    teams: [aClass()],
    sessions: [held(`2026-01-${before}`, { ada: 'P' })],
  };
  const after = held(`2026-01-${day}`, { ada: 'A', new: 'P' });
  const noted = noteClassesAway(after, after, club, after.updated_at);
  expect(wasClassAway([noted], 'class-1')).toBe(isAway);
});

test('a class that stays away when the club moves to Fridays is missing', () => {
  const before = held('2026-01-23', {});
  const sessions = [held('2026-01-17', { ada: 'P', obi: 'P' }), before];
  // As “Everyone else absent” stamps it.
  const absent = marks({ ada: 'A' }, '2023-01-23');
  const here = marks({ obi: 'P' }, '2026-01-23');
  const after = { ...before, attendance_records: [...absent, ...here] };
  const noted = noteClassesAway(before, after, { students, teams, sessions }, after.updated_at);
  // The club came on a Saturday before, but the `A` of ada keeps the change of weekday from
  // excusing the class.
  expect(wasClassAway([noted], 'class-1')).toBe(true);
  expect(idsOfOtherDay(noted).size).toBe(0);
});

test('a note moves on with the next mark, and leaves that of another class where it is', () => {
  // Three children, so that Sky is still here when one of them is corrected to absent.
  const older = ['uche', 'temi', 'kemi'].map(id => aChild({ student_id: id, team_id: 'class-3' }));
  const club = {
    students: [...students, ...older],
    teams: [...teams, aClass({ team_id: 'class-3', name: 'Sky', level: 'INT' })],
    sessions: [held('2026-01-23', { ada: 'P', obi: 'P' })],
  };
  const areAway = (day: ClassSession) => teams.map(({ team_id }) => wasClassAway([day], team_id));
  const ended_at = '2026-01-24T12:00:00.000Z';
  const marked = held('2026-01-24', { uche: 'P', temi: 'P', kemi: 'P' });
  const ended = { ...noteClassesAway(held('2026-01-24', {}), marked, club, ended_at), ended_at };
  expect(areAway(ended)).toEqual([true, true]);
  const [wrong] = marks({ uche: 'A' }, '2026-01-24');
  // The mark of uche was made first, so leaving out the first entry replaces it and keeps those of
  // temi and kemi.
  const attendance_records = [wrong!, ...ended.attendance_records.slice(1)];
  // The ended session goes in with its notes on it. The correction touches neither class-1 nor
  // class-2, so both must stay away.
  const corrected = noteClassesAway(ended, { ...ended, attendance_records }, club, ended_at);
  expect(areAway(corrected)).toEqual([true, true]);
});

test('one class may have children of two weekdays: it is taught on both, and nobody expects those of the other', () => {
  const children = ['ada', 'eze', 'kemi', 'obi'].map(student_id =>
    aChild({ student_id, team_id: 'class-1' }),
  );
  const tuesday = held('2026-01-06', { ada: 'P', eze: 'P' });
  const thursday = held('2026-01-08', { kemi: 'P', obi: 'P' });
  // eze came on the Tuesday before and is unmarked today, but is not among the ids of the other
  // day; kemi and obi, seen on a Thursday, are.
  const next = held('2026-01-13', { ada: 'P' });
  const club = { teams, students: children, sessions: [tuesday, thursday, next] };
  const noted = noteClassesAway(next, next, club, '2026-01-13T14:00:00.000Z');
  expect(wasClassAway([noted], 'class-1')).toBe(false);
  expect([...idsOfOtherDay(noted)]).toEqual(['kemi', 'obi']);
});

test('a sister who comes along on the other weekday does not take the lesson from those of her class', () => {
  const inClass = (team_id: string) => (student_id: string) => aChild({ student_id, team_id });
  // Five of the seven come on Tuesday, kemi and obi on Thursdays. When ada comes on the 15th as
  // well, that Thursday must still count as taught for the two.
  const little = ['ada', 'eze', 'ife', 'ngozi', 'uche', 'kemi', 'obi'].map(inClass('class-1'));
  const club = { teams, students: [...little, inClass('class-2')('zik')] };
  const thursdays = { kemi: 'P', obi: 'P', zik: 'P' } as const;
  const sessions = [
    held('2026-01-08', thursdays),
    held('2026-01-13', { ada: 'P', eze: 'P', ife: 'P', ngozi: 'P', uche: 'P' }),
    held('2026-01-15', { ...thursdays, ada: 'P' }),
  ];
  const next = sessions[2]!;
  const noted = noteClassesAway(next, next, { ...club, sessions }, '2026-01-15T14:00:00.000Z');
  expect(wasClassAway([noted], 'class-1')).toBe(false);
});

test('children who joined a class after their first check-in had its lesson, though nobody ended that session', () => {
  const placed = (student_id: string, day: string) => {
    const group_assigned_at = `${day}T15:00:00.000Z`;
    return aChild({ student_id, team_id: 'class-1', current_group: 'UGO_A1', group_assigned_at });
  };
  const tuesday = held('2026-01-06', { ada: 'P', eze: 'P' });
  const thursday = held('2026-01-08', { kemi: 'P', obi: 'P' });
  const [first, second] = [tuesday, thursday].map(({ session_date }) => session_date);
  const before = [placed('ada', first!), placed('eze', first!)];
  const sessions = [tuesday, thursday];
  const now = '2026-01-08T14:00:00.000Z';
  // kemi and obi are not among the students yet, as they are placed an hour after `now`. Nobody
  // known to be in class-1 is here, so it is noted as away.
  const checkedIn = noteClassesAway(thursday, thursday, { teams, students: before, sessions }, now);
  expect(wasClassAway([checkedIn], 'class-1')).toBe(true);

  const next = held('2026-01-13', {});
  const students = [...before, placed('kemi', second!), placed('obi', second!)];
  // The records now hold Thursday with its note, and both children in the class. One session is
  // expected back, in which class-1 is not away.
  const club = { teams, students, sessions: [tuesday, checkedIn, next] };
  const noted = withOtherDaysNoted(next, club, '2026-01-13T08:00:00.000Z');
  expect(noted.map(day => wasClassAway([day], 'class-1'))).toEqual([false]);
});

test('a class made on the second weekday was away on the first, though another one comes on both', () => {
  const club = {
    teams,
    students,
    sessions: [held('2026-01-06', { ada: 'P' }), held('2026-01-08', { ada: 'P', obi: 'P' })],
  };
  // Thursday is passed and Tuesday comes back: class-2 was missing there, while class-1 was not.
  const noted = withOtherDaysNoted(club.sessions[1]!, club, '2026-01-08T11:00:00.000Z');
  const areAway = teams.map(({ team_id }) => wasClassAway(noted, team_id));
  expect(noted.map(day => day.session_date)).toEqual(['2026-01-06']);
  expect(areAway).toEqual([false, true]);
  const next = held('2026-01-13', {});
  // `noted` was not written back into the records, so the following Tuesday still finds one
  // session to note.
  const later = { ...club, sessions: [...club.sessions, next] };
  expect(withOtherDaysNoted(next, later, next.updated_at)).toHaveLength(1);
});
