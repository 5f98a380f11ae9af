/*
 * Checks the Home ticks from setting one to the figures drawn from them. A tick is a part of a
 * child's attendance mark, so a child without a mark as present can have none. The summaries look
 * at sessions up to a given day, and the cell and the sentence put the same two numbers into
 * words.
 */
import { expect, test } from 'vitest';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import {
  classHomeSeries,
  homePractisedSessions,
  homeTickCell,
  homeTickSentence,
  homeTickSummary,
  setHomePractised,
} from './home-ticks.ts';

const NOW = { now: '2026-03-01T10:00:00.000Z', device_id: 'phone' };

test('only a child who is here can be ticked, and an equal tick changes nothing', () => {
  const session = aSession({ attendance_records: marks({ ada: 'P', obi: 'A' }) });
  expect(setHomePractised(session, 'obi', true, NOW)).toBe(session);
  expect(setHomePractised(session, 'nobody', true, NOW)).toBe(session);
  // No tick and a tick of false are the same, so nothing is stamped and the same session comes
  // back.
  expect(setHomePractised(session, 'ada', false, NOW)).toBe(session);
  const ticked = setHomePractised(session, 'ada', true, NOW);
  expect(ticked.attendance_records[0]).toMatchObject({
    home_practised: true,
    updated_at: NOW.now,
    updated_by_device: 'phone',
  });
  const unticked = setHomePractised(ticked, 'ada', false, NOW);
  // Taking a tick away removes the field instead of storing false.
  expect(unticked.attendance_records[0]).not.toHaveProperty('home_practised');
});

/** Six Saturdays; Ada was ticked at the first three. */
const sessions = ['01-17', '01-24', '01-31', '02-07', '02-14', '02-21'].map((day, i) => {
  const session = aSession({
    class_session_id: day,
    session_date: `2026-${day}`,
    attendance_records: marks({ ada: 'P', paused: 'P' }),
  });
  return i < 3 ? setHomePractised(session, 'ada', true, NOW) : session;
});

test('a child’s ticks are counted over its last four sessions here', () => {
  const summary = homeTickSummary(sessions, 'ada', '2026-02-21');
  // The last four sessions begin with 31 January, the third and last ticked one, so 1 of 4 remains
  // of her three ticks.
  expect(summary).toEqual({ practised: 1, here: 4 });
  expect(homeTickCell(summary)).toEqual({
    text: '1 of 4',
    title: 'Home ticked at 1 of the last 4 sessions here',
  });
  expect(homeTickSentence(homeTickSummary(sessions, 'ada', '2026-01-17'))).toBe(
    'ticked at 1 of the last session here',
  );
  // A child who was never here gets a dash, not "0 of 0".
  expect(homeTickCell(homeTickSummary(sessions, 'nobody', '2026-02-21')).text).toBe('—');
});

test('the club’s series leaves out paused children and sessions to come', () => {
  const children = [aChild({ student_id: 'ada' }), aChild({ student_id: 'paused', active: false })];
  // The sessions go in newest first, yet the series has to come out by date and end on the 31st,
  // the day given as today.
  const { last, series } = classHomeSeries([...sessions].reverse(), children, '2026-01-31');
  expect(series.map(entry => entry.session_date)).toEqual([
    '2026-01-17',
    '2026-01-24',
    '2026-01-31',
  ]);
  // Both children are marked present, but the paused one is not counted, so 1 is here.
  expect(last).toMatchObject({ here: 1, practised: 1 });
  // This list isn't cut to the last four sessions, so all three ticks are in it.
  expect(homePractisedSessions(sessions, 'ada', '2026-02-21')).toHaveLength(3);
});
