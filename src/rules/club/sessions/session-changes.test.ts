/*
 * Pins which time stamps move when a session changes. Each test builds a session before and after
 * a change and passes both to `stampDetails` or `stampPlan`. These compare fields by identity, so
 * a fresh object counts as a change even with equal content. The cases cover the separate stamps,
 * the device noted on a run, and the early stamp of lessons that are filled in.
 */
import { expect, test } from 'vitest';
import { aSession, marks } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { stampDetails, stampPlan } from './session-changes.ts';

const BEFORE = '2026-01-16T18:00:00.000Z';
const NOW = '2026-01-17T10:00:00.000Z';
const session = aSession({ session_name: 'Old', day_at: BEFORE, queue_at: BEFORE });
const run = startPlanRunAtSegment(aPlan([aBlock('station_split')]), null, NOW, null);

// Each row holds a name, the change, and the stamps expected to differ from the starting ones. The
// first three rows expect none, because those fields merge without `day_at`.
test.each<[string, Partial<ClassSession>, Partial<ClassSession>]>([
  ['a check-in', { attendance_records: marks({ ada: 'P' }) }, {}],
  ['a finished block', { blocks_done: { story: { at: NOW, by: null } } }, {}],
  ['the end', { ended_at: NOW, ended_by: 'teacher-1' }, {}],
  ['a name', { session_name: 'New' }, { day_at: NOW }],
  ['a queue', { scheduled_assessment_queue: ['ada'] }, { queue_at: NOW }],
  ['a plan', { club_plan: aPlan([]), planned_at: NOW }, { plan_at: NOW }],
  ['a run', { timeline_run: run }, { plan_at: NOW }],
])('%s moves no other stamp than its own', (_, change, stamps) => {
  const { day_at, queue_at, plan_at } = stampDetails(session, { ...session, ...change }, NOW);
  // All three stamps are compared in each row, so one that moves without cause fails as well.
  expect({ day_at, queue_at, plan_at }).toEqual({
    day_at: BEFORE,
    queue_at: BEFORE,
    plan_at: undefined,
    ...stamps,
  });
});

test('a run says who started it, whoever moves it on', () => {
  const started = { ...session, timeline_run: run };
  const onLaptop = stampDetails(session, started, NOW, true, 'laptop').timeline_run;
  const onPhone = stampDetails(session, started, NOW, false, 'phone').timeline_run;
  expect([onLaptop, onPhone]).toEqual([
    { ...run, from_laptop: true },
    { ...run, led_by: 'phone' },
  ]);
  // Only the events differ here. `started_at` is the same, so the laptop that saves this step
  // doesn't replace the phone in `led_by`.
  const moved = { ...session, timeline_run: { ...onPhone!, events: [] } };
  const before = { ...session, timeline_run: onPhone! };
  expect(stampDetails(before, moved, NOW, true, 'laptop').timeline_run).toEqual(moved.timeline_run);
});

test('a plan that is changed on a phone no longer belongs to the laptop’s run', () => {
  const running = { ...session, timeline_run: { ...run, from_laptop: true } };
  const changed = { ...running, club_plan: aPlan([]) };
  const isLaptops = (isLaptop: boolean) =>
    stampPlan(running, changed, NOW, isLaptop).timeline_run?.from_laptop;
  // On a phone the flag turns to false and the run itself stays.
  expect([isLaptops(true), isLaptops(false)]).toEqual([true, false]);
});

test('lessons that are filled in replace no later choice of an adult', () => {
  const lesson = { pack: 'SEASON_A', lesson: 'L02', suggested: true } as const;
  const filled = aPlan([aBlock('station_split')], { lessons: { 'station_split-1@B1': lesson } });
  const picked = aPlan([aBlock('station_split')]);
  const planned = { ...session, club_plan: picked, planned_at: BEFORE, plan_at: BEFORE };
  // `planned_at` is unchanged and lessons marked `suggested` are new, so the stamp is based on
  // `created_at` instead of NOW. It still has to pass the earlier 18:00:00.000, hence one
  // millisecond more. A choice made later on another device keeps the higher stamp.
  expect(stampDetails(planned, { ...planned, club_plan: filled }, NOW)).toMatchObject({
    planned_at: BEFORE,
    plan_at: '2026-01-16T18:00:00.001Z',
  });
  // There is no earlier `plan_at` to pass here, so `created_at` is taken as it is.
  const readyMade = stampDetails(session, { ...session, club_plan: filled }, NOW);
  expect(readyMade.plan_at).toBe(session.created_at);
  // The new plan has no suggested lessons, so it counts as an adult's change and gets NOW,
  // although `planned_at` stayed the same.
  expect(stampDetails(planned, { ...planned, club_plan: aPlan([]) }, NOW).plan_at).toBe(NOW);
});
