/*
 * Tests the growth chart from its source records to the finished chart, its summary sentence, its
 * spoken lanes and its layout. Most cases go through chartOf, which fills in a child and empty
 * record lists and fixes today, so a case states just what matters to it. Positions are in weeks
 * from the Monday on which the axis starts, which is why expected values are written as sevenths.
 * The last test calls the layout helpers directly with plain numbers.
 */
import { describe, expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, anApprovedMove, aSession, marks } from '../../../testing/club/club.ts';
import type { PlacementLevel } from '../../model/club-constants.ts';
import type { GroupCode } from '../../model/levels.ts';
import { bandLabel, chartScale, dotRadius, labelsWithRoom } from './chart-scale.ts';
import { buildGrowthChart } from './growth-chart.ts';
import type { GrowthSource } from './growth-source.ts';
import { growthSummary, spokenLanes } from './growth-texts.ts';

/** A Saturday. */
const TODAY = '2026-03-07';

/**
 * The source is spread last, so whatever a case gives replaces the default, including today.
 */
function chartOf(source: Partial<GrowthSource>) {
  const nothing = { sessions: [], assessments: [], diagnostics: [] };
  return buildGrowthChart({ student: aChild(), ...nothing, today: TODAY, ...source });
}

/**
 * The date doubles as the id, so two placements on one day need ids of their own.
 */
const placed = (assessed_on: string, assigned_level: PlacementLevel) =>
  aPlacement({ assessment_id: assessed_on, assessed_on, result: { assigned_level } });

// The cases cover a rise, a fall, a level that is held, and placements older than the chart. After
// a fall the date is the first day of the present level, 7 Feb and not the repeat on 21 Feb. With
// older placements the last one before the chart is the starting point: L0 in 2024 and L1 in 2025
// make L2 a rise of 1, dated 7 Apr, where the axis starts. A lone placement from before that gets
// no date.
test.each<[string, ...[string, PlacementLevel][]]>([
  [
    'Up 2 reading levels since 10 Jan (Letters → Paragraph).',
    ['2026-01-10', 'L1'],
    ['2026-02-07', 'L3'],
  ],
  [
    'Reading level L2 (Words) since 7 Feb.',
    ['2026-01-10', 'L3'],
    ['2026-02-07', 'L2'],
    ['2026-02-21', 'L2'],
  ],
  ['Reading level L2 (Words) since 10 Jan.', ['2026-01-10', 'L2'], ['2026-02-07', 'L2']],
  ['Reading level L1 (Letters) since 7 Feb.', ['2025-01-11', 'L3'], ['2026-02-07', 'L1']],
  [
    'Up 1 reading level since 7 Apr (Letters → Words).',
    ['2024-06-01', 'L0'],
    ['2025-01-11', 'L1'],
    ['2026-02-07', 'L2'],
  ],
  ['Reading level L2 (Words) since 7 Apr.', ['2025-01-11', 'L2'], ['2026-02-07', 'L2']],
  ['Reading level L1 (Letters).', ['2025-01-11', 'L1']],
])('the summary says: %s', (summary, ...results) => {
  const assessments = results.map(([date, level]) => placed(date, level));
  expect(growthSummary(chartOf({ assessments }))).toBe(summary);
});

// The placement lies a week after today and must not show. The axis ends at 6/7 because Saturday
// is the sixth day of its week and counts in full. For the scale it is raised to 1 week: the
// default width gives 84 + (640 - 84 - 12) = 628, and a measured 100 is raised to 240, giving 84 +
// 144 = 228.
test('without any activity the chart is this week alone, drawn as a full week', () => {
  const chart = chartOf({ sessions: [aSession()], assessments: [placed('2026-03-14', 'L2')] });
  expect(chart.axis).toEqual({ start: '2026-03-02', today_x: 6 / 7, months: [], trimmed: false });
  expect(chart.empty).toMatchObject({ placements: true, checks: true, sessions: true, home: true });
  expect(chart.sessions).toEqual([]);
  expect(growthSummary(chart)).toBe('Nothing recorded for this child yet.');
  expect(chartScale(chart.axis, null).at(1)).toBe(628);
  expect(chartScale(chart.axis, 100).at(1)).toBe(228);
});

// The two dates are a Monday and the Sunday before it. The chart holds 48 weeks including the
// present one, so the Monday is its first day, while the Sunday falls outside and survives only as
// the level before the chart. The first month label is May, 24 days after 7 April.
test.each([
  ['2025-04-07', false, null],
  ['2025-04-06', true, 'L1'],
])('a first placement on %s: the 48 weeks are trimmed: %s', (date, trimmed, before) => {
  const chart = chartOf({ assessments: [placed(date, 'L1')] });
  expect(chart.axis).toMatchObject({ start: '2025-04-07', trimmed });
  expect(chart.placement_before).toBe(before);
  expect(chart.axis.months).toHaveLength(11);
  expect(chart.axis.months[0]).toEqual({ x: 24 / 7, label: 'May' });
});

// The records exist but are older than the chart, so the wording has to differ from the "yet" of a
// child with no records.
test('a child back after a year has nothing recorded in these weeks', () => {
  const chart = chartOf({
    sessions: [
      aSession({ session_date: '2025-01-11', attendance_records: marks({ 'child-1': 'P' }) }),
    ],
    diagnostics: [aSkillCheck({ assessed_on: '2025-01-11', parts: { subtest3_blend: {} } })],
  });
  expect(growthSummary(chart)).toBe('Nothing recorded in these weeks.');
  expect(spokenLanes(chart, 'Ada')).toEqual({
    level: 'Ada. Reading level: no placement yet.',
    checks: 'Skill checks: none.',
    sessions: 'Sessions: no attendance taken.',
    home: 'Home practice: not ticked at check-in.',
  });
});

// The later entry time decides, not the order in the list: L3 from 09:30 stands first here and
// still wins over L1 from 09:00. The class given at 09:40 that day leaves a single band, without a
// short one for the L1.
test('a child whom two adults placed on one day began at the later level', () => {
  const on = (time: string, level: PlacementLevel) => ({
    ...placed('2026-01-10', level),
    assessment_id: level,
    entered_at: `2026-01-10T${time}:00.000Z`,
  });
  const chart = chartOf({
    student: aChild({ current_group: 'ODUM_B', group_assigned_at: '2026-01-10T09:40:00.000Z' }),
    assessments: [on('09:30', 'L3'), on('09:00', 'L1')],
  });
  expect(growthSummary(chart)).toBe('Reading level L3 (Paragraph) since 10 Jan.');
  expect(chart.moves.map(({ tier }) => tier)).toEqual(['INT']);
  // With L3 already reached on 3 Jan, the L1 that was overruled within the day must not break the
  // run, so the level still counts from 3 Jan.
  const before = placed('2026-01-03', 'L3');
  const held = chartOf({ assessments: [on('09:30', 'L3'), on('09:00', 'L1'), before] });
  expect(growthSummary(held)).toBe('Reading level L3 (Paragraph) since 3 Jan.');
});

test('sessions count from the first activity on; an unmarked one is drawn but not counted', () => {
  // Five Saturdays from 3 to 31 January. The first is unmarked and lies before any activity, so it
  // is left out; the last is unmarked too but comes later, so it is kept with a null status. That
  // leaves 2 of 3 marked sessions attended.
  const statuses = [undefined, 'P', 'A', 'P', undefined] as const;
  const sessions = statuses.map((status, i) => {
    const session_date = `2026-01-${String(3 + 7 * i).padStart(2, '0')}`;
    // Home practice is ticked on every mark, the absent one included, yet the expected text names
    // 10 and 24 Jan alone: a tick on a day away does not count.
    return aSession({
      class_session_id: `s${i}`,
      session_date,
      week_number: i + 1,
      attendance_records: marks(status ? { 'child-1': status, obi: 'P' } : {}, session_date).map(
        mark => ({
          ...mark,
          home_practised: true,
        }),
      ),
    });
  });
  // Handed over newest first, to show that the chart sorts the sessions itself.
  const chart = chartOf({
    sessions: [...sessions].reverse(),
    assessments: [aBigAssessment('L2')],
    diagnostics: [aSkillCheck({ purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: {} } })],
  });
  expect(chart.sessions.map(({ status, returnee }) => [status, returnee])).toEqual([
    ['P', false],
    ['A', false],
    ['P', true],
    [null, false],
  ]);
  // The axis starts on Monday 5 January, the week of the first mark, and 17 January is 12 days
  // later.
  expect(chart.placements).toMatchObject([{ x: 12 / 7, big: true }]);
  expect(growthSummary(chart)).toBe(
    'Reading level L2 (Words) since 17 Jan · here 2 of 3 sessions · Home ticked at 2 sessions.',
  );
  expect(spokenLanes(chart, 'Ada')).toEqual({
    level: 'Ada. Reading level: L2 on 17 Jan.',
    checks: 'Skill checks: 30-second check on 17 Jan.',
    sessions: 'Sessions: here 2, away 1, back after a gap 1.',
    home: 'Home practice ticked at check-in: 10 Jan, 24 Jan.',
  });
});

test('the reading part of a check is both its halves, unreached items counting as not right', () => {
  const check = aSkillCheck({ parts: { '4A': {}, '4B': { attempted: 5 } } });
  const { '4A': words, '4B': passage } = check.subtests.subtest4_read!;
  const all = words!.responses.length + passage!.responses.length;
  const { skills } = chartOf({ diagnostics: [check] }).checks[0]!;
  // The first half counts as fully right and the second as 5 right, but the divisor is all the
  // items of both halves, so items that were not reached lower the percentage.
  expect(skills[3]).toMatchObject({
    status: 'GAP',
    pct: Math.round((100 * (words!.responses.length + 5)) / all),
  });
  expect(skills.filter(({ status, pct }) => status === null && pct === null)).toHaveLength(5);
});

describe('the bands of the tiers', () => {
  // A move comes from a session's approved decisions, while the child's present class comes from
  // its profile; the bands have to reconcile the two.
  const moved = (to: GroupCode, date: string, from?: GroupCode) =>
    aSession(anApprovedMove('child-1', to, `${date}T10:00:00.000Z`, from));
  const inGroup = (current_group: GroupCode, date: string | null) =>
    aChild({ current_group, group_assigned_at: date && `${date}T10:00:00.000Z` });
  // 12 January is a Monday, so the axis starts on the placement day itself. A second move to B2 on
  // day 21 adds no band to the one from day 14. Where the profile dates the present class to day
  // 14 and a recorded move lies on day 35, the profile wins and the move gets no band.
  const assessments = [placed('2026-01-12', 'L1')];

  // Each band as its tier and its first and last day, counted from 12 January.
  test.each<[string, Partial<GrowthSource>, string[]]>([
    [
      'up and back again; two moves to one track are one step',
      {
        sessions: [moved('UGO_A2', '2026-02-02'), moved('UGO_A2', '2026-01-26')],
        student: inGroup('UGO_A1', '2026-02-16'),
      },
      ['B1 0-14', 'B2 14-35', 'B1 35-55'],
    ],
    [
      'a class before the first placement',
      { student: inGroup('UGO_A2', '2026-01-05') },
      ['B2 0-55'],
    ],
    ['a class without a date', { student: inGroup('ODUM_B', null) }, ['INT 0-55']],
    [
      'a class dated before a move leaves no overlap',
      { sessions: [moved('UGO_A2', '2026-02-16')], student: inGroup('ODUM_B', '2026-01-26') },
      ['B1 0-14', 'INT 14-55'],
    ],
    [
      'a mentor',
      { student: { ...inGroup('ENYI_C', '2026-01-26'), mentor_since: '2026-03-02' } },
      ['B1 0-14', 'ADV 14-49', 'MENTOR 49-55'],
    ],
  ])('%s', (_, source, bands) => {
    const { moves } = chartOf({ assessments, ...source });
    // Turns weeks back into whole days, rounding off the error of the sevenths. Today is 54 days
    // after 12 January and counts in full, hence the end at 55.
    const days = (x: number) => Math.round(7 * x);
    expect(moves.map(({ tier, x, x_end }) => `${tier} ${days(x)}-${days(x_end)}`)).toEqual(bands);
  });
});

test('names, labels and dots take the room that there is', () => {
  const f2 = { tier: 'B2', label: 'Fundamental 2' } as const;
  const mentor = { tier: 'MENTOR', label: 'Book Circle' } as const;
  // 112 is the least width for the full name and 100 leaves room for the short one. A mentor's
  // band has no short form: it shows its full name from 84 on, or nothing.
  expect([112, 100, 20].map(width => bandLabel(f2, width))).toEqual(['Fundamental 2', 'F2', null]);
  expect([90, 80].map(width => bandLabel(mentor, width))).toEqual(['Book Circle', null]);
  // The radius is 0.36 of the smallest gap, kept between 1.8 and 4.6: a gap of 5 gives 1.8, 10
  // gives 3.6, and 100 is cut to 4.6. Without gaps the minimum is infinite, which also ends at
  // 4.6.
  expect([[], [0, 100, 105], [0, 10], [0, 100]].map(dotRadius)).toEqual(
    [4.6, 1.8, 3.6, 4.6].map(radius => expect.closeTo(radius)),
  );
  // Worked from the right: 60 is kept, 40 is only 20 away and goes, 20 is 40 away from the last
  // one kept and stays, 0 goes.
  expect(labelsWithRoom([0, 20, 40, 60], 26)).toEqual([false, true, false, true]);
});
