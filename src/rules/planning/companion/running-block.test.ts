import { expect, test } from 'vitest';
import { aClub, aSession } from '../../../testing/club/club.ts';
import { startRun } from '../../course/run/session-clock.ts';
import { runningBlock } from './running-block.ts';

test('once an adult has ended the session nobody has a task, whichever part it had reached', () => {
  const start = '2026-01-17T10:00:00.000Z';
  const ended_at = '2026-01-17T10:20:00.000Z';
  const running = aSession({ timeline_run: startRun('CLUB_120', start) });
  const labelOf = (session: typeof running) =>
    runningBlock(session, aClub().config, 'T1', ended_at, { students: [], teams: [] })?.label;
  expect(labelOf(running)).toEqual(expect.any(String));
  expect(labelOf({ ...running, ended_at })).toBeNull();
  expect(labelOf(aSession({ ended_at }))).toBeNull();
});
