/*
 * Checks when a run from before the session's day is dropped: only once that day has come, and not
 * while it is still the evening before. The cases rest on `aSession` being dated 2026-01-17 unless
 * told otherwise.
 */
import { expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import { withoutRehearsal } from './rehearsal.ts';

const EVENING_BEFORE = '2026-01-16T18:00:00';
const MORNING = '2026-01-17T09:00:00';

test.each([
  ['tried the evening before', EVENING_BEFORE, MORNING, false],
  ['tried the evening before, which is not over', EVENING_BEFORE, '2026-01-16T18:10:00', true],
  ['begun this morning', MORNING, '2026-01-17T21:00:00', true],
  ['of a day long past', MORNING, '2026-02-07T09:00:00', true],
])('a run %s', (_, startedAt, now, stays) => {
  const plan = aPlan([aBlock('storytelling')]);
  // Without a zone the strings are read as local time, so each case keeps its calendar day in
  // whatever zone the tests run.
  const startedIso = new Date(startedAt).toISOString();
  const timeline_run = startPlanRunAtSegment(plan, 0, startedIso, 'T1');
  const { timeline_run: left } = withoutRehearsal(aSession({ timeline_run }), new Date(now));
  expect(left).toBe(stays ? timeline_run : undefined);
});
