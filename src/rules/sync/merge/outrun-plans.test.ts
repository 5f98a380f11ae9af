import { expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import { aPlan } from '../../../testing/course/plans.ts';
import { aBundle, aState, at } from '../../../testing/sync/states.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { outrunPlans } from './outrun-plans.ts';

const running = aSession({
  club_plan: aPlan([]),
  timeline_run: { template: 'CLUB_120', started_at: at('10:00'), events: [] },
  plan_at: at('10:40'),
});
const changedAt = (time: string, fields: Partial<ClassSession> = {}) =>
  aSession({ club_plan: aPlan([], { schedule_name: 'Market day' }), plan_at: at(time), ...fields });

const texts = (here: ClassSession, there: ClassSession) =>
  outrunPlans({
    local: aState({ class_sessions: [here] }),
    bundle: aBundle({ class_sessions: [there] }),
  });

test.each([
  ['runs', running],
  ['is over', { ...running, ended_at: at('12:00') }],
])('a plan that a phone changed while the session %s is told of on both devices', (_, laptops) => {
  const changed = changedAt('10:20');
  expect(texts(changed, laptops)).toEqual([
    'This device’s change to the plan of Sat 17 Jan 2026 is not kept: the session had already started.',
  ]);
  expect(texts(laptops, changed)).toEqual([
    'The other device’s change to the plan of Sat 17 Jan 2026 is not taken over: the session had already started.',
  ]);
});

test.each([
  ['is only older than the run', changedAt('09:50'), running],
  ['says the same', changedAt('10:20', { club_plan: aPlan([]) }), running],
  ['wins, as the run was cleared', changedAt('10:20', { cleared_run: at('10:00') }), running],
])('nothing is said of a plan that %s', (_, changed, laptops) => {
  expect([...texts(changed, laptops), ...texts(laptops, changed)]).toEqual([]);
});
