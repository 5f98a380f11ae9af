/*
 * Checks how the sessions of a club are split into done and coming ones, where the day still to be
 * created stands among them, and which column is next. Further tests turn an asked or stored value
 * into a class tab or a column. Today is passed in as a plain date, so the splits do not depend on
 * the clock.
 */
import { expect, test } from 'vitest';
import { aClass } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { parseSessionPick, pickClassTab, pickedColumn } from './class-picks.ts';
import { gridColumns, nextWeekOf, splitSessions } from './session-split.ts';

const START = '2026-01-05';
const keys = (sessions: ClassSession[], today: string) =>
  gridColumns(sessions, today, START).columns.map(({ key, kind, next }) =>
    [key, kind === 'DONE' && 'done', next && 'next'].filter(Boolean).join(' '),
  );

test('a session is done once it has ended or its day is over', () => {
  const today = saturdayOf(3);
  const ended = { ended_at: `${today}T12:00:00.000Z` };
  const past = sessionOfWeek(2);
  // Today's session stays open until it has ended, even though its day has come.
  expect(keys([sessionOfWeek(3), past], today)).toEqual(['w2 done', 'w3 next', 'next-new']);
  expect(keys([sessionOfWeek(3, {}, ended), past], today)).toEqual([
    'w2 done',
    'w3 done',
    'next-new next',
  ]);
});

test('a club without sessions has only the one to create, and that is next', () => {
  expect(gridColumns([], '2026-01-14', START)).toMatchObject({
    columns: [{ key: 'next-new', code: 'Sat 17 Jan', week: 2, next: true, status: 'NOT_CREATED' }],
    older: 0,
  });
});

test('the free day stands between sessions that are planned ahead, and is not next', () => {
  const sessions = [sessionOfWeek(5), sessionOfWeek(3)];
  // Week 4 is the first Saturday without a session, so it stands between weeks 3 and 5.
  expect(keys(sessions, '2026-01-20')).toEqual(['w3 next', 'next-new', 'w5']);
  expect(nextWeekOf(splitSessions(sessions, '2026-01-20', START))).toBe(3);
});

test('of two sessions on one day the newer comes first while they are coming, last when done', () => {
  const newer = sessionOfWeek(3, {}, { class_session_id: 'new', created_at: '2026-01-20T08:00Z' });
  const sessions = [sessionOfWeek(3), newer];
  expect(keys(sessions, '2026-01-22')).toEqual(['new next', 'w3', 'next-new']);
  const { done } = splitSessions(sessions, '2026-01-26', START);
  // The split sorts the newer of one day first and reverses the whole list for `done`, which also
  // turns these two around.
  expect(done.map(session => session.class_session_id)).toEqual(['w3', 'new']);
});

test('of eleven done sessions the grid has the newest eight, oldest first', () => {
  const sessions = Array.from({ length: 11 }, (_, i) => sessionOfWeek(i + 1));
  const { columns, older } = gridColumns(sessions, '2026-03-23', START);
  // Weeks 4 to 11 are the newest eight; 12 is the day to create, and weeks 1 to 3 are the older
  // ones.
  expect(columns.map(({ week }) => week)).toEqual([4, 5, 6, 7, 8, 9, 10, 11, 12]);
  expect(older).toBe(3);
});

test.each([
  ['class-1', 'ALL', 'class-1'],
  ['ALL', 'class-1', 'ALL'],
  ['gone', 'class-1', 'class-1'],
  [null, 'gone', 'ALL'],
])('asked for %s after %s, the tab is %s', (asked, stored, tab) => {
  // The deleted class is still in the list, but must not be picked.
  const teams = [aClass(), aClass({ team_id: 'gone', deleted_at: '2026-02-01T08:00:00.000Z' })];
  expect(pickClassTab(asked, stored, teams)).toBe(tab);
});

test.each([
  ['w2', 'DONE'],
  ['w3', 'COMING'],
  ['next-new', 'NOT_CREATED'],
  ['overview', undefined],
  ['', undefined],
  ['deleted', undefined],
])('the session "%s" in the address opens %s', (value, kind) => {
  // Today lies between the Saturdays of weeks 2 and 3.
  const split = splitSessions([sessionOfWeek(2), sessionOfWeek(3)], '2026-01-20', START);
  expect(pickedColumn(parseSessionPick(value), split)?.kind).toBe(kind);
});
