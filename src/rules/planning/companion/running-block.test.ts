/*
 * Checks that `runningBlock` gives an ended session a null label, both in the middle of its run
 * and with no run started.
 */
import { expect, test } from 'vitest';
import { aClub, aSession } from '../../../testing/club/club.ts';
import { sessionTimeline } from '../../club/run/session-timeline.ts';
import { startRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { runningBlock } from './running-block.ts';

const NOW = '2026-01-17T10:20:00.000Z';
const { config } = aClub();

test('once an adult has ended the session nobody has a task, whichever part it had reached', () => {
  const running = aSession({ timeline_run: startRun('CLUB_120', '2026-01-17T10:00:00.000Z') });
  const labelOfA1 = (session: ClassSession) =>
    runningBlock({ config, session, timeline: sessionTimeline(session, config)! }, 'T1', NOW)
      ?.label;
  expect(labelOfA1(running)).toEqual(expect.any(String));
  expect(labelOfA1({ ...running, ended_at: NOW })).toBeNull();
  // Without a run, the check of `ended_at` has to come first: otherwise `runningBlock` returns
  // null, `?.label` gives undefined and `toBeNull` fails.
  expect(labelOfA1(aSession({ ended_at: NOW }))).toBeNull();
});
