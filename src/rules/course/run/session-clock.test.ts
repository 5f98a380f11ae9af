/*
 * Checks the session clock on a fixed plan of 120 minutes that starts at 10:00. `acted` replays a
 * list of timed actions on a run, `statusAt` does so from the started run and asks for the status
 * at a time of day, and `named` shortens the passed events to strings that are easy to compare.
 * Expected seconds count from 10:00, so 10:20 is 1200. The groups cover runs that follow the
 * clock, runs moved on by hand, and actions that must hand back the same object.
 */
import { describe, expect, test } from 'vitest';
import { presetSnapshot } from '../plan/session-presets.ts';
import { type Pacing, presetPacing, runPacing, snapshotPacing } from './pacing.ts';
import {
  applyRunAction,
  type GotoTarget,
  type RunActionKind,
  runStatus,
  startRun,
  startRunAt,
  type TimelineRun,
} from './session-clock.ts';

/** Warm-up 0-5, groups 5-33 and 33-60, picture book 60-90, questions 90-102, game 102-120. */
const pacing = presetPacing('club_standard_120');
/**
 * `at` is declared below, but a function declaration is hoisted, so it can be called here.
 */
const started = startRun('CLUB_120', at('10:00'));

/** A time of the day: `10:20` or `10:20:30`. */
function at(clock: string): string {
  // Five characters mean that the seconds are missing. The Z fixes the time to UTC, so the results
  // do not depend on the machine's time zone.
  return new Date(`2026-01-17T${clock.length === 5 ? `${clock}:00` : clock}Z`).toISOString();
}

/**
 * The argument is a target for GOTO and a number of minutes for FIT_TO; the other kinds go
 * without.
 */
type Action = [clock: string, kind: RunActionKind, argument?: GotoTarget | number];

/**
 * Each action gets the run that the one before it left, so they have to be listed in the order of
 * their times.
 */
function acted(run: TimelineRun, ...actions: Action[]): TimelineRun {
  return actions.reduce(
    (soFar, [clock, kind, argument]) =>
      applyRunAction(pacing, soFar, kind, at(clock), 'T1', argument),
    run,
  );
}

function statusAt(clock: string, ...actions: Action[]) {
  return runStatus(pacing, acted(started, ...actions), at(clock));
}

const named = (events: ReturnType<typeof statusAt>['passed_events']) =>
  events.map(event => {
    // Bells all share one kind, so they go by their own name; the number is the second of the
    // session.
    const name = event.kind === 'CLUB_BELL' ? event.bell : event.kind;
    return `${name} ${event.at_sec}${event.skipped ? ' skipped' : ''}`;
  });

describe('a session that follows the clock', () => {
  test('every screen sees the part, its time left and the bells so far', () => {
    // 1230 seconds are gone and part 1 ends at 33 minutes, or 1980 seconds, which leaves 750. The
    // warnings come 120 seconds before a switch, at 180 and 1860; half-time is 300 + 840 = 1140.
    const status = statusAt('10:20:30');
    expect(status).toMatchObject({
      status: 'RUNNING',
      elapsed_sec: 1230,
      remaining_sec: 750,
      total_sec: 7200,
      current: { index: 1 },
      next: { index: 2 },
      next_event: { kind: 'PRE_SWITCH', at_sec: 1860 },
    });
    expect(named(status.passed_events)).toEqual([
      'PRE_SWITCH 180',
      'station_split:START 300',
      'station_split:HALF 1140',
    ]);
  });

  test('a pause takes no time from the session', () => {
    const pause: Action = ['10:10', 'PAUSE'];
    expect(statusAt('10:14', pause)).toMatchObject({ status: 'PAUSED', elapsed_sec: 600 });
    // Twenty minutes less the five of the pause are 900 seconds.
    expect(statusAt('10:20', pause, ['10:15', 'RESUME']).elapsed_sec).toBe(900);
  });

  test('a skipped part takes its warning along, not the first bell of the next part', () => {
    // The skip at 120 seconds jumps to 300, and one more minute makes 360. The warning at 180 lies
    // in the stretch that was jumped over; the bell at 300 is where the session lands, so it still
    // rings.
    const status = statusAt('10:03', ['10:02', 'SKIP']);
    expect(status).toMatchObject({ elapsed_sec: 360, current: { index: 1 } });
    expect(named(status.passed_events)).toEqual([
      'PRE_SWITCH 180 skipped',
      'station_split:START 300',
    ]);
  });

  test('a session may start at a later block', () => {
    const snapshot = presetSnapshot('club_standard_120');
    // The second group block starts at 33 minutes, so the session begins with 1980 seconds
    // elapsed. What lies before that is marked as skipped, but not the bell at 1980 itself.
    const run = startRunAt('CLUB_120', at('10:00'), snapshot, 'station_split-2', 'T1');
    const status = runStatus(pacing, run, at('10:00'));
    expect(status).toMatchObject({ elapsed_sec: 1980, current: { index: 2 } });
    expect(named(status.passed_events)).toEqual([
      'PRE_SWITCH 180 skipped',
      'station_split:START 300 skipped',
      'station_split:HALF 1140 skipped',
      'PRE_SWITCH 1860 skipped',
      'station_split:ROTATE 1980',
    ]);
  });

  test('a part is cut no further than to now', () => {
    // Part 1 would end at 10:33, so only three of the five minutes can be taken.
    const cut = statusAt('10:30:00', ['10:30', 'SHORTEN_5']);
    expect(cut.current?.index).toBe(2);
    expect(cut.segments[1]?.extended_min).toBe(-3);

    // The same cut at an odd second ends the part right there: the bell moves to 1807, not to a
    // full minute.
    const odd = statusAt('10:30:07', ['10:30:07', 'SHORTEN_5']);
    expect(odd.current?.index).toBe(2);
    expect(named(odd.passed_events)).toContain('station_split:ROTATE 1807');
  });

  test('half-time stays at half of the planned minutes', () => {
    const halfTime = (...actions: Action[]) =>
      named(statusAt('11:59', ...actions).passed_events).filter(name =>
        name.includes('split:HALF'),
      );
    // The part now lasts until minute 38, but half-time is still 14 minutes after its start at
    // minute 5: 19 minutes, or 1140 seconds.
    expect(halfTime(['10:06', 'EXTEND_5'])).toEqual(['station_split:HALF 1140']);
    const cut: Action = ['10:08', 'SHORTEN_5'];
    // Three cuts bring the end from minute 33 to minute 18. That is before half-time at minute 19,
    // so the bell does not ring at all.
    expect(statusAt('10:09', cut, cut, cut).segments[1]?.to_sec).toBe(18 * 60);
    expect(halfTime(cut, cut, cut)).toEqual([]);
  });

  test('fitting to the end gives the later parts less time after an extension', () => {
    const status = statusAt('10:22', ['10:20', 'EXTEND_5'], ['10:21', 'FIT_TO_END']);
    // The extended part keeps its planned 28 minutes but ends at 38. That leaves 82 minutes for
    // the last four parts, which were planned with 87: 25 + 29 + 11 + 17.
    expect(status.segments.map(({ planned_min }) => planned_min)).toEqual([5, 28, 25, 29, 11, 17]);
    expect(status.total_sec).toBe(7200);
  });

  test('fitting at an odd second still ends, within a minute of the time asked for', () => {
    const { total_sec } = statusAt('10:21', ['10:20:17', 'FIT_TO', 80]);
    // The wish is for 80 minutes from 20:17, so for an end at 6017 seconds; up to 30 seconds
    // either way are accepted.
    expect(Math.abs(total_sec - (20 * 60 + 17 + 80 * 60))).toBeLessThanOrEqual(30);
    const fitted = statusAt('10:31', ['10:30:07', 'SHORTEN_5'], ['10:30:08', 'FIT_TO_END']);
    expect(Math.abs(fitted.total_sec - 7200)).toBeLessThanOrEqual(30);
  });

  test('a refit keeps to the usual limits, even where the plan did not', () => {
    const snapshot = presetSnapshot('club_standard_120');
    const [warmUp, ...others] = snapshot.blocks;
    // A second warm-up of 20 minutes. Although the refit below has 150 minutes to hand out, this
    // block comes back with 8.
    const long = { ...warmUp!, instance_id: 'silent_signal-2', duration_min: 20 };
    const own = { ...snapshot, blocks: [warmUp!, long, ...others] };
    const ownPacing = snapshotPacing(own) as Pacing;
    const run = startRun('CLUB_120', at('10:00'), own);
    const fitted = applyRunAction(ownPacing, run, 'FIT_TO', at('10:01'), 'T1', 150);
    expect(runStatus(ownPacing, fitted, at('10:02')).segments[1]?.planned_min).toBe(8);
  });

  test('a damaged or unknown event in the log does no harm', () => {
    const odd = { at: at('10:05'), by_seat: null } as const;
    // In turn: a refit without minutes, an unknown kind, a pause whose time cannot be read, and a
    // RESUME with no pause before it. The cast is needed because the types forbid such events. The
    // expected 360 seconds are simply 10:00 to 10:06.
    const run = {
      ...started,
      events: [
        { ...odd, kind: 'FIT_TO' },
        { ...odd, kind: 'DANCE' },
        { ...odd, kind: 'PAUSE', at: 'soon' },
        { ...odd, kind: 'RESUME' },
      ],
    } as unknown as TimelineRun;
    expect(runStatus(pacing, run, at('10:06')).elapsed_sec).toBe(360);
  });

  test('before its start and after its end it stands still', () => {
    // The elapsed time is held between 0 and the total: ten minutes early gives 0 and still
    // RUNNING, half an hour late gives 7200 with no current part.
    expect(statusAt('09:50')).toMatchObject({ status: 'RUNNING', elapsed_sec: 0 });
    const ended = statusAt('12:30');
    expect(ended).toMatchObject({ status: 'FINISHED', elapsed_sec: 7200, remaining_sec: 0 });
    expect(ended.current).toBeNull();
  });
});

describe('a session that the adults move on by hand', () => {
  const byHand = startRun('CLUB_120', at('10:00'), null, { eventDriven: true, by_seat: 'T2' });

  test('time passes but moves nothing', () => {
    const run = acted(byHand, ['10:30', 'GOTO', { step: 2 }]);
    // The step is counted from block 0. The event stores the place as well as the instance id, so
    // that the block can be found again in a changed plan.
    expect(run.events.at(-1)).toMatchObject({ block: 2, instance_id: 'station_split-2' });
    // Elapsed time is the real half hour, not the start of the block at 1980 seconds. No time is
    // left to count down and no bell has passed; the next event is the prompt at the start of the
    // last part, minute 102.
    expect(runStatus(pacing, run, at('10:30'))).toMatchObject({
      status: 'RUNNING',
      current: { index: 2 },
      elapsed_sec: 1800,
      remaining_sec: 0,
      passed_events: [],
      next_event: { kind: 'HUDDLE_PROMPT', at_sec: 6120, segment_index: 5 },
    });
  });

  test('it can go past the end and come back', () => {
    const last = acted(byHand, ['10:30', 'GOTO', { block: 5 }]);
    // One step past the last block, 5, finishes the session, and a step back from there returns to
    // 5.
    const ended = acted(last, ['11:00', 'GOTO', { step: 1 }]);
    expect(runStatus(pacing, ended, at('11:00')).status).toBe('FINISHED');
    const back = acted(ended, ['11:01', 'GOTO', { step: -1 }]);
    expect(runStatus(pacing, back, at('11:01')).current?.index).toBe(5);
  });

  test('once moved by hand, the clock has no say any more', () => {
    const run = acted(started, ['10:20', 'EXTEND_5'], ['10:25', 'GOTO', { block: 3 }]);
    // The earlier extension no longer counts once a GOTO is in the log.
    expect(runStatus(pacing, run, at('10:25')).segments[1]).toMatchObject({ extended_min: 0 });
    for (const kind of ['SKIP', 'PAUSE', 'EXTEND_1', 'FIT_TO_END'] as const) {
      // `toBe` asks for the same object, not just an equal one: the clock actions are refused.
      expect(acted(run, ['10:26', kind])).toBe(run);
    }
  });

  test('a block is found again after the plan changed; one that is gone counts by its place', () => {
    const run = acted(byHand, ['10:30', 'GOTO', { instance_id: 'storytelling-1' }]);
    const { blocks, ...rest } = presetSnapshot('club_standard_120');
    const indexIn = (edited: typeof blocks) =>
      runStatus(snapshotPacing({ ...rest, blocks: edited }) as Pacing, run, at('10:31')).current
        ?.index;
    // The picture book was block 3. Without the first block it is found by its id at 2; when it is
    // gone itself, the stored place 3 is used; with only two blocks left that place does not
    // exist, and the first block is shown.
    expect(indexIn(blocks.slice(1))).toBe(2);
    expect(indexIn(blocks.filter(({ block_type }) => block_type !== 'storytelling'))).toBe(3);
    expect(indexIn(blocks.slice(0, 2))).toBe(0);
  });
});

describe('an action that changes nothing leaves the very same run, so nothing is saved', () => {
  const paused = acted(started, ['10:10', 'PAUSE']);
  test.each<[string, TimelineRun, Action]>([
    ['going on while it runs', started, ['10:01', 'RESUME']],
    ['a pause in a pause', paused, ['10:11', 'PAUSE']],
    ['a pause after the end', started, ['12:01', 'PAUSE']],
    ['more time after the end', started, ['12:01', 'EXTEND_5']],
    ['going to the part that runs', started, ['10:01', 'GOTO', { block: 0 }]],
    ['going to a block that the session lacks', started, ['10:01', 'GOTO', { instance_id: 'x' }]],
    ['going nowhere', started, ['10:01', 'GOTO']],
    ['going to a plain number', started, ['10:01', 'GOTO', 3]],
    ['going to no number', started, ['10:01', 'GOTO', { step: Number.NaN }]],
  ])('%s', (_, run, action) => {
    // Identity is what counts here: an equal copy would fail, because a caller could no longer
    // tell that nothing changed.
    expect(acted(run, action)).toBe(run);
  });
});

test('a club template runs its own preset, a big-screen template none', () => {
  expect(startRun('BIGSCREEN_60', at('10:00')).pacing).toBeUndefined();
  expect(started.pacing).toMatchObject({ preset_id: 'club_standard_120', staff_mode: '3_ADULTS' });
  // The empty map offers no pacing to look up, so the result has to come from the snapshot kept in
  // the run.
  expect(runPacing(new Map(), started)).toEqual(pacing);
});
