import { expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import { hasRunOnItsDay, withoutRehearsal } from './rehearsal.ts';
import { withRunMoved } from './run-changes.ts';

const plan = aPlan([aBlock('break'), aBlock('storytelling')]);
const eveningBefore = '2026-01-16T18:00:00Z';
const morning = '2026-01-17T09:00:00Z';

test.each([
  ['tried the evening before', eveningBefore, morning, {}, false],
  ['begun this morning', '2026-01-17T08:30:00Z', '2026-01-17T21:00:00Z', {}, true],
  [
    'begun before a foreign clock’s midnight',
    '2026-01-16T23:30:00Z',
    '2026-01-17T01:00:00Z',
    {},
    true,
  ],
  ['begun before the clock was set right', '2015-01-01T00:10:00Z', morning, {}, true],
  [
    'begun in a session made by the same wrong clock',
    '2015-01-01T00:10:00Z',
    morning,
    { created_at: '2015-01-01T00:05:00Z' },
    true,
  ],
  ['of a day long past', eveningBefore, '2026-02-07T09:00:00Z', {}, true],
  ['ended', eveningBefore, morning, { ended_at: '2026-01-16T19:00:00Z' }, true],
])('a run %s', (_, startedAt, now, fields, stays) => {
  const timeline_run = startPlanRunAtSegment(plan, 0, startedAt, 'T1');
  const session = aSession({ timeline_run, ...fields });
  expect(withoutRehearsal(session, new Date(now)).timeline_run).toBe(
    stays ? timeline_run : undefined,
  );
});

test('a run that was moved on today is today’s', () => {
  const timeline_run = startPlanRunAtSegment(plan, 0, eveningBefore, 'T1');
  const moved = withRunMoved(aSession({ timeline_run }), { step: 1 }, morning, 'T1');
  expect(withoutRehearsal(moved, new Date('2026-01-17T09:05:00Z'))).toBe(moved);
});

test('a run that was moved on while the clock had lost its time is still of the day it began', () => {
  const afterPowerCut = (startedAt: string) => {
    const timeline_run = startPlanRunAtSegment(plan, 0, startedAt, 'T1');
    const moved = withRunMoved(
      aSession({ timeline_run }),
      { step: 1 },
      '2015-01-01T00:10:00Z',
      'T1',
    );
    return withoutRehearsal(moved, new Date('2026-01-17T10:00:00Z')).timeline_run;
  };
  expect(afterPowerCut(morning)?.events).toHaveLength(2);
  expect(afterPowerCut(eveningBefore)).toBeUndefined();
});

test('whether a class was taken on its day stays the same before and after it', () => {
  const runFrom = (at: string) =>
    aSession({ timeline_run: startPlanRunAtSegment(plan, 0, at, null) });
  expect(hasRunOnItsDay(runFrom(eveningBefore))).toBe(false);
  expect(hasRunOnItsDay({ ...runFrom(eveningBefore), ended_at: morning })).toBe(false);
  expect(hasRunOnItsDay(runFrom(morning))).toBe(true);
  expect(hasRunOnItsDay(aSession())).toBe(false);
  const timeline_run = { ...runFrom(morning).timeline_run!, looks_ahead: true } as const;
  expect(hasRunOnItsDay(aSession({ timeline_run }))).toBe(false);
  const goneOn = withRunMoved(runFrom(eveningBefore), { step: 1 }, morning, null);
  expect(hasRunOnItsDay(goneOn)).toBe(true);
});
