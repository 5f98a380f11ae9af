/*
 * Checks when a session counts as opened too early. The session in question belongs to week 4,
 * while the fields of each case place its marks, run and end a week before, on its day or under a
 * wrong clock. What counts as early also depends on today, so the same fields can give different
 * answers.
 */
import { expect, test } from 'vitest';
import { marks } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { startRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { earlySession } from './early-sessions.ts';

/**
 * DAY is a week before the session, NEXT its own day and AFTER a week later.
 */
const [DAY, NEXT, AFTER] = [saturdayOf(3), saturdayOf(4), saturdayOf(5)];
const created_at = `${saturdayOf(2)}T18:00:00.000Z`;
const timeline_run = startRun('CLUB_120', `${DAY}T09:00:00.000Z`, null);
const ended_at = `${DAY}T12:00:00.000Z`;
const LOST = '2020-01-01T10:00:00.000Z';
const cameOn = (day: string) => ({ attendance_records: marks({ ada: 'P' }, day) });
const wordSent = { attendance_records: marks({ ada: 'A' }, DAY) };

// An end on DAY is early while today is DAY. On NEXT it stays early unless somebody was marked
// that day; with no marks at all it is early too. An end in 2020 lies before the session was made
// and proves nothing on NEXT, but on DAY any end is early, since the session is still to come.
test.each<[string, Partial<ClassSession>, string, boolean]>([
  ['held a week early', { ...cameOn(DAY), timeline_run, ended_at }, DAY, true],
  ['held a week early, on its own day', { ...cameOn(DAY), timeline_run, ended_at }, NEXT, true],
  ['held a week early, when its day is over', { ...cameOn(DAY), ended_at }, AFTER, false],
  ['in which a class goes on a week early', { ...cameOn(DAY), timeline_run }, DAY, true],
  ['rehearsed after a family sent word', { ...wordSent, timeline_run }, DAY, false],
  ['with marks made early', cameOn(DAY), DAY, false],
  ['ended early by mistake', { ended_at }, NEXT, true],
  ['ended early, and checked in all the same', { ...cameOn(NEXT), ended_at }, NEXT, false],
  ['ended under a clock that lost its time', { ended_at: LOST }, NEXT, false],
  ['to come that was ended under such a clock', { ended_at: LOST }, DAY, true],
  [
    'made and held under such a clock',
    {
      created_at: '2020-01-01T08:00:00.000Z',
      ...cameOn('2020-01-01'),
      ended_at: LOST,
    },
    NEXT,
    false,
  ],
  ['held on its day', { ...cameOn(NEXT), ended_at: `${NEXT}T12:00:00.000Z` }, NEXT, false],
])('a session %s', (_, fields, today, isEarly) => {
  const session = sessionOfWeek(4, {}, { created_at, ...fields });
  // The session of week 3 takes place on DAY, so not all sessions lie ahead and the clock of today
  // is believed.
  expect(earlySession([sessionOfWeek(3), session], today)).toBe(isEarly ? session : null);
});

test('where all sessions are still to come, the clock is wrong and no session', () => {
  const held = sessionOfWeek(4, {}, { created_at, ...cameOn(NEXT), ended_at });
  expect(earlySession([held], '2020-01-01')).toBeNull();
});
