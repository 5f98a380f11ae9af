/*
 * Checks the seat columns and the part cues against one preset run, seen at different minutes. The
 * status is computed for a time counted from `START`, so no test depends on the real clock.
 */
import { expect, test } from 'vitest';
import { aSession, marks } from '../../../testing/club/club.ts';
import { presetPacing } from '../../course/run/pacing.ts';
import { runStatus, startRun } from '../../course/run/session-clock.ts';
import { partChange, seatColumns, segmentIndex } from './timer-columns.ts';

const START = '2026-01-17T09:00:00.000Z';
const pacing = presetPacing('club_standard_120');
const run = startRun('CLUB_120', START);
const statusAt = (minute: number) =>
  runStatus(pacing, run, new Date(Date.parse(START) + minute * 60_000).toISOString());

test('each adult sees what to do now and next, with the numbers of the day', () => {
  const session = aSession({ attendance_records: marks({ a: 'P', b: 'P', c: 'A' }) });
  const columns = seatColumns(statusAt(1), session, 10);
  expect(columns.map(({ seat }) => seat)).toEqual(['T1', 'T2', 'T3']);
  for (const { seat, group, now, next } of columns) {
    expect(group).toBe(session.teacher_roles[seat].core_group);
    expect(now).toBeTruthy();
    // A brace left in the text would be a placeholder that no number or name has filled.
    expect(`${now} ${next}`).not.toMatch(/[{}]/);
  }
  // Minute 500 is past the end: there is no current part, yet the seats keep their columns, with
  // nothing in them.
  const [ended] = seatColumns(statusAt(500), session, 10);
  expect(ended).toMatchObject({ now: null, next: null });
});

test('a change of part is told once, and never for another run', () => {
  const marker = { started_at: START, index: segmentIndex(statusAt(1)) };
  expect(partChange(null, START, statusAt(1))).toBeNull();
  // Minutes 1 and 2 lie in the same part, minute 6 in a later one.
  expect(partChange(marker, START, statusAt(2))).toBeNull();
  expect(partChange(marker, START, statusAt(6))).toBe('PART');
  expect(partChange(marker, START, statusAt(500))).toBe('END');
  expect(partChange(marker, 'another start', statusAt(6))).toBeNull();
});
