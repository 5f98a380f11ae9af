/*
 * Checks how a session started from a plan keeps its place, above all when the plan is edited
 * while it runs. The edit cases take a run and a changed plan, retarget the run at a given minute,
 * and then ask which block is on at that minute. The shared plan and clock-driven run serve as the
 * starting point throughout, so no test may change them in place.
 */
import { describe, expect, test } from 'vitest';
import { spliced } from '../../../base/spliced.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { removeBlock, setBlockMinutes } from '../plan/plan-edits.ts';
import { planFromPreset } from '../plan/plan-from-preset.ts';
import { pacingSnapshot } from '../plan/plan-timing.ts';
import { snapshotPacing } from './pacing.ts';
import {
  isTimeDrivenClubRun,
  parseBlockNumber,
  retargetRun,
  startPlanRunAtSegment,
} from './plan-run.ts';
import { applyRunAction, runStatus, startRun, type TimelineRun } from './session-clock.ts';
import { blockViewNumber } from './stop-navigation.ts';

const START = '2026-01-17T10:00:00.000Z';
const minute = (minutes: number) => new Date(Date.parse(START) + minutes * 60_000).toISOString();
const plan = planFromPreset('club_standard_120', null);
const byClock = startRun('CLUB_120', START, pacingSnapshot(plan));

/**
 * Works from the blocks stored in the run, not from the plan, so it shows what an edit really
 * passed on. Null means that no part is running, as after the end.
 */
function blockAt(run: TimelineRun, minutes: number): string | null {
  const pacing = snapshotPacing(run.pacing!)!;
  const { current } = runStatus(pacing, run, minute(minutes));
  return current && (pacing.segments[current.index]?.club_instance ?? null);
}

test('a session can be started by hand at any of its parts', () => {
  const run = startPlanRunAtSegment(plan, 3, START, 'T2');
  expect(run.events).toEqual([
    { kind: 'GOTO', at: START, by_seat: 'T2', block: 3, instance_id: 'storytelling-1' },
  ]);
  // Without a chosen part the session waits in the first one: by the clock, minute 50 would be in
  // station_split-2.
  expect(blockAt(startPlanRunAtSegment(plan, null, START, null), 50)).toBe('silent_signal-1');
});

describe('an edit of the plan while the session runs', () => {
  test('of a later block leaves the session to the clock', () => {
    // Storytelling starts at 60, so at minute 40 its new length moves nothing that has begun.
    const edited = setBlockMinutes(plan, 3, 20);
    const run = retargetRun(byClock, edited, minute(40), 'T1');
    expect(isTimeDrivenClubRun(run)).toBe(true);
    expect(blockAt(run, 40)).toBe('station_split-2');
    expect(run.pacing?.blocks[3]?.duration_min).toBe(20);
  });

  test('that deletes the running block goes on with the next one that is left', () => {
    // The same index twice removes two neighbours: station_split-2 goes first, then
    // storytelling-1, which has moved up into its place.
    const edited = removeBlock(removeBlock(plan, 2), 2);
    const run = retargetRun(byClock, edited, minute(40), 'T1');
    expect(blockAt(run, 40)).toBe('tiered_qa-1');
    expect(isTimeDrivenClubRun(run)).toBe(false);
  });

  test('before the running block keeps the children where they are', () => {
    // Without the 28 minutes of the first split, the clock alone would put minute 40 in
    // storytelling, which would then run from 32 to 62.
    const run = retargetRun(byClock, removeBlock(plan, 1), minute(40), 'T1');
    expect(blockAt(run, 40)).toBe('station_split-2');
  });

  test('after the end does not start the session again', () => {
    // The extra block stretches the plan past minute 120, where the old one ended.
    const longer = aPlan([...plan.blocks, aBlock('fold_and_bookbank')]);
    expect(blockAt(retargetRun(byClock, longer, minute(121), 'T1'), 121)).toBeNull();
    const last = startPlanRunAtSegment(plan, 5, START, 'T1');
    // This run ends by hand instead: one step on from the last block leaves no part to run.
    const ended = applyRunAction(snapshotPacing(last.pacing!)!, last, 'GOTO', minute(9), 'T1', {
      step: 1,
    });
    expect(blockAt(retargetRun(ended, longer, minute(10), 'T1'), 10)).toBeNull();
  });

  test('never touches a big-screen lesson, and waits while the blocks make no session', () => {
    const lesson = startRun('BIGSCREEN_60', START);
    // Compares identity: the very same run comes back, not an equal copy.
    expect(retargetRun(lesson, plan, minute(5), 'T1')).toBe(lesson);
    expect(retargetRun(byClock, aPlan([]), minute(5), 'T1')).toBe(byClock);
  });
});

test('the planner opens the big screen at the stop of a block', () => {
  const off = {
    ...plan,
    blocks: spliced(plan.blocks, 1, 1, { ...plan.blocks[1]!, enabled: false }),
  };
  expect(blockViewNumber(off, 'storytelling-1')).toBe(3);
  // A block that is off has no stop, and neither has one that the plan does not contain.
  expect(blockViewNumber(off, 'station_split-1')).toBeNull();
  expect(blockViewNumber(aPlan([]), 'storytelling-1')).toBeNull();
  expect(['7', '07', '0', '1000', '', null].map(parseBlockNumber)).toEqual([
    7,
    null,
    null,
    null,
    null,
    null,
  ]);
});
