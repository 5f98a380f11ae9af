/*
 * Checks how a plan's minutes become clock times, bells and phase spans, and how a running
 * session's seconds become spans of the same kind. It also covers the choice of a club template by
 * length and of a start time from earlier sessions. The expected values depend on the default
 * lengths of the test blocks, such as 10 minutes for a break.
 */
import { expect, test } from 'vitest';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { minutesToClock, parseClock } from './clock-text.ts';
import type { LessonPlan } from './lesson-plan.ts';
import { planFromPreset } from './plan-from-preset.ts';
import { lastStartClock, planTiming, runPhaseSpans, templateForPlan } from './plan-timing.ts';

test.each([
  ['7:05', '07:05'],
  [' 23:59 ', '23:59'],
  ['24:00', null],
  ['7:5', null],
  ['7.05', null],
])('the time %j is read as %j', (text, clock) => {
  // Compared with null, because midnight is 0 minutes and a valid time.
  const minutes = parseClock(text);
  expect(minutes === null ? null : minutesToClock(minutes)).toBe(clock);
});

test('times go on past midnight and show seconds for half minutes', () => {
  // Whole days are taken off or added: 1450 - 1440 leaves 10 minutes, and -1 becomes 1439.
  expect([637.5, 1450, -1].map(minutesToClock)).toEqual(['10:37:30', '00:10', '23:59']);
});

test('a plan knows when each block starts, ends and rings', () => {
  const plan = aPlan([
    aBlock('silent_signal'),
    aBlock('break', { enabled: false }),
    aBlock('station_split', { duration_min: 27 }),
    aBlock('break', { instance_id: 'break-2' }),
    aBlock('station_split', { instance_id: 'station_split-2' }),
  ]);
  const timing = planTiming(plan);
  // The blocks that are on last 5 + 27 + 10 + 28 = 70 minutes, 50 short of the planned 120. The
  // break is the only grey time.
  expect(timing).toMatchObject({ total_min: 70, end_clock: '11:10', over_min: -50, grey_min: 10 });
  expect(timing.phase_min).toEqual({
    PHASE_1_PHONICS: 60,
    PHASE_2_STORY: 0,
    PHASE_3_QA_GAMES: 0,
  });
  expect(timing.blocks.map(block => block.start_clock)).toEqual([
    '10:00',
    null,
    '10:05',
    '10:32',
    '10:42',
  ]);
  // Half of 27 minutes is 13.5, hence 10:18:30. The second group round rings ROTATE where the
  // first rang START.
  expect(
    timing.blocks.flatMap(({ bells }) => bells.map(bell => `${bell.clock} ${bell.bell}`)),
  ).toEqual([
    '10:05 station_split:START',
    '10:18:30 station_split:HALF',
    '10:32 break:START',
    '10:42 station_split:ROTATE',
    '10:56 station_split:ROTATE_HALF',
  ]);
  // Block 1 is off and appears in no span, yet the blocks around it still join; the break that is
  // on does part the phase.
  expect(timing.spans.map(span => [span.phase, span.to_min, span.indices])).toEqual([
    ['PHASE_1_PHONICS', 32, [0, 2]],
    [null, 42, [3]],
    ['PHASE_1_PHONICS', 70, [4]],
  ]);
});

test.each([
  [105, 'CLUB_90'],
  [135, 'CLUB_120'],
  [200, 'CLUB_180'],
])('a session of %i minutes runs by %s', (duration_min, template) => {
  const off = aBlock('break', { enabled: false });
  // The break that is off must not count, or 105 minutes would be taken for 115.
  expect(templateForPlan(aPlan([aBlock('typed', { duration_min }), off]))).toBe(template);
});

test('the adults change over after groups for everybody, not after those of one class', () => {
  const groups = (n: number, only?: string) =>
    aBlock('station_split', { instance_id: `station_split-${n}`, ...(only && { only }) });
  const { blocks } = planTiming(aPlan([groups(1, 'ADV'), groups(2), groups(3, 'B1'), groups(4)]));
  // Rounds 1 and 3 are for one class and are not counted, so round 2 still rings START and round 4
  // is the first to ROTATE.
  expect(blocks.map(({ bells }) => bells.map(({ bell }) => bell.split(':')[1]))).toEqual([
    ['START'],
    ['START', 'HALF'],
    ['START'],
    ['ROTATE', 'ROTATE_HALF'],
  ]);
});

test('the first-assessment plan keeps its template whatever its length', () => {
  const plan = planFromPreset('week1_baseline', null);
  // Cut to a single block, the plan would otherwise be matched by its few minutes.
  expect(templateForPlan({ ...plan, blocks: plan.blocks.slice(0, 1) })).toBe('CLUB_BASELINE');
});

test('a new plan starts when the last planned session did', () => {
  const sessionOn = (session_date: string, start_clock?: string) => ({
    session_date,
    ...(start_clock && { club_plan: aPlan([], { start_clock }) as LessonPlan }),
  });
  const sessions = [
    sessionOn('2026-01-10', '09:00'),
    sessionOn('2026-01-17', '15:30'),
    sessionOn('2026-01-17', '16:00'),
    sessionOn('2026-01-24'),
  ];
  // The session on the 24th has no plan and is passed over. Two share the 17th, and the earlier in
  // the list wins.
  expect(lastStartClock(sessions)).toBe('15:30');
  expect(lastStartClock([sessionOn('2026-01-24')])).toBe('10:00');
  const twoDays = [...sessions, sessionOn('2026-01-21', '17:00')];
  // Sessions on the same weekday count first: the 24th is a Saturday like the 17th, and the 28th a
  // Wednesday like the 21st. The 29th is a Thursday with no match, so the latest of all planned
  // sessions is used.
  const clockOn = (date: string) => lastStartClock(twoDays, date);
  // On the first of them, the others were planned ahead.
  expect(['2026-01-10', '2026-01-24', '2026-01-28', '2026-01-29'].map(clockOn)).toEqual([
    '09:00',
    '15:30',
    '17:00',
    '17:00',
  ]);
});

test('the phases of a running session follow its real times', () => {
  const phases = ['PHASE_1_PHONICS', 'PHASE_1_PHONICS', undefined] as const;
  // The planned minutes are all zero, so the spans can only get their times from the seconds
  // below: 1530 / 60 = 25.5.
  const segments = phases.map(phase => ({
    from_min: 0,
    to_min: 0,
    label_by_seat: { T1: '', T2: '', T3: '' },
    ...(phase && { phase }),
  }));
  const times = [
    { from_sec: 0, to_sec: 300 },
    { from_sec: 300, to_sec: 1530 },
    { from_sec: 1530, to_sec: 1800 },
  ];
  expect(runPhaseSpans({ segments }, times)).toEqual([
    { phase: 'PHASE_1_PHONICS', from_min: 0, to_min: 25.5, indices: [0, 1] },
    { phase: null, from_min: 25.5, to_min: 30, indices: [2] },
  ]);
});
