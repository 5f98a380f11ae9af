/*
 * Checks how club weeks turn into cycles, sessions and theme packs, first for a course from week
 * 1, then for one from week 5. Most expectations follow from the start week and the length of 24
 * sessions. The last block checks the validation of a hand-written list of cycles, which does not
 * use that arithmetic.
 */
import { describe, expect, it } from 'vitest';
import { THEME_PACK_IDS } from '../../model/club-constants.ts';
import {
  clubCyclesProblem,
  clubSkinForWeek,
  countedWeeks,
  cycleEndWeek,
  cycleForWeek,
  cyclesOf,
  cycleWeeks,
  seasonShortName,
  sessionCode,
  sessionNoForWeek,
} from './club-cycles.ts';

const ALL_WEEKS = Array.from({ length: 72 }, (_, i) => i + 1);

describe('three cycles of 24 weeks', () => {
  it('every week has its cycle, its session and its pack; the packs run A, B, C', () => {
    expect(
      ALL_WEEKS.map(week => {
        const position = cycleForWeek(null, week)!;
        return [position.cycle.cycle_no, position.session];
      }),
    ).toEqual([1, 2, 3].flatMap(cycle => ALL_WEEKS.slice(0, 24).map(session => [cycle, session])));
    const packs = ALL_WEEKS.map(week => clubSkinForWeek(null, week, THEME_PACK_IDS).at(-1));
    // Each letter is repeated for the twelve weeks of its half, which gives 72 letters, one for
    // each week.
    expect(packs.join('')).toBe('ABCABC'.replace(/./g, pack => pack.repeat(12)));
  });

  it.each([
    [['SEASON_A'], 'AAAAAA'],
    [['SEASON_A', 'SEASON_B'], 'ABAABB'],
    [['SEASON_A', 'SEASON_C'], 'AACAAC'],
  ] as const)('with only %j written, the halves are taught from %s', (written, halves) => {
    // First week of each half. With A and B written, cycle 2 is planned as C then A and becomes A,
    // A; cycle 3 is planned as B then C and repeats B.
    const firstWeeks = [1, 13, 25, 37, 49, 61];
    expect(firstWeeks.map(week => clubSkinForWeek(null, week, written).at(-1)).join('')).toBe(
      halves,
    );
  });
});

describe('a course that starts in week 5', () => {
  const config = { club_season_start_week: 5 };

  it('has no session before', () => {
    expect([cycleForWeek(config, 4), cycleWeeks(config, 4), sessionNoForWeek(config, 4)]).toEqual([
      null,
      null,
      null,
    ]);
    expect(clubSkinForWeek(config, 4, THEME_PACK_IDS)).toBe('SEASON_A');
    expect(cycleForWeek(config, 5.5)).toBeNull();
  });

  it('ends its first cycle in week 28', () => {
    expect(cycleEndWeek(config, 1)).toBe(28);
    expect(cycleWeeks(config, 30)).toEqual({ from: 29, to: 52 });
    // Week 28 is in the first cycle, so its range is open to the past; week 30 is in the second,
    // which starts at 5 + 24 = 29.
    expect([4, 28, 30].map(week => countedWeeks(config, week))).toEqual([
      null,
      { from: Number.NEGATIVE_INFINITY, to: 28 },
      { from: 29, to: 52 },
    ]);
    expect([sessionNoForWeek(config, 30), cycleForWeek(config, 30)?.session]).toEqual([26, 2]);
    // Week 28 is 23 weeks after the start and still in cycle 1; week 29 is 24 weeks after it and
    // opens cycle 2. No week, or one before the course, gives one cycle.
    expect([undefined, 4, 28, 29].map(week => cyclesOf(config, week).length)).toEqual([1, 1, 1, 2]);
  });
});

it('packs and sessions have short names', () => {
  expect(seasonShortName('SEASON_C')).toBe('Season C');
  expect([1, 24].map(sessionCode)).toEqual(['S01', 'S24']);
});

describe('a list of cycles in the settings', () => {
  const cycle = (cycle_no: number, start_week: number, more = {}) => ({
    cycle_no,
    start_week,
    theme_pack: 'SEASON_A',
    ...more,
  });

  // An empty list passes because there is no entry to fail, and 200 is the last start week
  // allowed.
  it.each([
    ['none at all', []],
    ['rising weeks', [cycle(1, 1), cycle(2, 25, { started_on: '2026-09-01' }), cycle(3, 200)]],
  ])('is fine with %s', (_, list) => {
    expect(clubCyclesProblem(list)).toBeNull();
  });

  it.each([
    ['a first cycle 2', [cycle(2, 1)]],
    ['two starts in one week', [cycle(1, 5), cycle(2, 5)]],
    ['a start in week 201', [cycle(1, 201)]],
    ['an unknown pack', [cycle(1, 1, { theme_pack: 'SEASON_D' })]],
    ['a date without its zero', [cycle(1, 1, { started_on: '2026-9-01' })]],
    ['an empty entry', [null]],
    ['no list', {}],
  ])('is refused with %s', (_, list) => {
    expect(clubCyclesProblem(list)).toBe(
      'Cycles are numbered 1, 2, 3… and each one starts in a later week (1–200).',
    );
  });
});
