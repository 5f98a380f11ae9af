/*
 * Checks which big-assessment record counts when a child has several for one round, and how
 * `waveSummary` counts, compares and averages the ones that are kept. The records are built as
 * finished ones, with ids that show in the expected lists which rule put them there. Cycles and
 * the benchmark come from the config of a test club.
 */
import { expect, test } from 'vitest';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import type { PlacementLevel, Wave } from '../../model/club-constants.ts';
import { cycleNoOf } from './assessment-windows.ts';
import {
  latestWaveResult,
  replacedBigAssessmentIds,
  replacedWaveIds,
  replacedWaves,
} from './wave-results.ts';
import { waveBenchmark, waveSummary } from './wave-summary.ts';

const { config } = aClub();

function record(
  assessment_id: string,
  completedAt: string,
  fields: Parameters<typeof aBigAssessment>[2] = {},
) {
  const completed_at = `2026-01-17T${completedAt}:00.000Z`;
  return aBigAssessment('L2', 'BASELINE', { assessment_id, completed_at, ...fields });
}

test('the latest record of a child and round counts', () => {
  const records = [
    record('at-10', '10:00'),
    record('at-11', '11:00'),
    record('same-time-1', '09:00'),
    record('same-time-2', '09:00'),
    record('practice', '12:00', { is_irr_practice: true }),
    record('left', '12:00', { status: 'ABANDONED' }),
    record('other-child', '12:00', { student_id: 'obi' }),
    record('typed-in-later', '13:00', { source: 'PAPER', assessed_on: '2026-01-10' }),
  ];
  // The day comes first, so the sheet of 10 January is the oldest although it was finished at
  // 13:00. Equal times fall back to the id, higher first. The practice and abandoned records take
  // no part, and `obi` has a single record, so nothing of his is replaced.
  expect(replacedWaves(records)).toEqual([
    {
      student_id: 'child-1',
      wave: 'BASELINE',
      kept_id: 'at-11',
      replaced_ids: ['at-10', 'same-time-2', 'same-time-1', 'typed-in-later'],
    },
  ]);
  expect(latestWaveResult(records, 'child-1')?.assessment_id).toBe('at-11');
  expect(latestWaveResult(records, 'child-1', 'MIDLINE')).toBeNull();
});

test('a round of the next cycle does not replace the one before', () => {
  const records = [
    record('cycle-1', '10:00', { week_number: 1 }),
    record('cycle-2', '11:00', { week_number: 25 }),
  ];
  expect([...replacedBigAssessmentIds(config, records)]).toEqual([]);
  // The cycle number is part of the grouping key here, so weeks 1 and 25 land in separate groups;
  // the plain call below knows no cycles and lets the later record win.
  expect(replacedWaves(records, assessment => cycleNoOf(config, assessment))).toEqual([]);
  expect([...replacedWaveIds(records)]).toEqual(['cycle-1']);
});

test('the summary counts each child once a round and shows who moved', () => {
  const took = (student_id: string, level: PlacementLevel, wave: Wave) =>
    aBigAssessment(level, wave, { assessment_id: `${student_id}-${wave}-${level}`, student_id });
  const summary = waveSummary({
    students: ['ada', 'obi', 'uche'].map(student_id => aChild({ student_id })),
    assessments: [
      took('ada', 'L1', 'BASELINE'),
      took('ada', 'L4', 'MIDLINE'),
      took('obi', 'L2', 'BASELINE'),
      took('obi', 'L2', 'MIDLINE'),
      took('uche', 'L4', 'MIDLINE'),
      took('uche', 'L3', 'MIDLINE'),
      took('not-in-the-club', 'L4', 'BASELINE'),
    ],
    benchmark: waveBenchmark(config),
  });
  // Of uche's two midline records the L4 one counts, which with ada makes two children at L4.
  expect(summary.replaced).toBe(1);
  const [baseline, midline, endline] = summary.rounds;
  // Ada, at L1, was spared the passage and still counts among the zero readers. The child outside
  // the club is left out.
  expect(baseline).toMatchObject({
    tested: 2,
    zero: { orf: { count: 1, of: 2, skipped: 1 }, letter: { count: 0 } },
    benchmark: { count: 0, of: 2 },
    mean: { letter: 16, nonword: 16, orf: 9.5 },
    levels: { L0: 0, L1: 1, L2: 1 },
    profiles: { NONREADER: 1, BEGINNER: 1 },
  });
  expect(midline).toMatchObject({ tested: 3, benchmark: { count: 2, of: 3 }, levels: { L4: 2 } });
  expect(endline).toMatchObject({ tested: 0, mean: { letter: null, nonword: null, orf: null } });

  const [first] = summary.pairs;
  // Uche has no baseline, so only ada and obi can be compared; ada's move from L1 to L4 is the 1
  // in row 1, column 4.
  expect(first).toMatchObject({ both: 2, up: 1, same: 1, down: 0 });
  expect(first?.moves[1]).toEqual([0, 0, 0, 0, 1]);
  expect(first?.mean_change).toEqual({ letter: 8.5, nonword: 8.5, orf: 33 });
});

// The exact means are 23.85 and 23.75, halfway cases that must round up. The same four rates come
// in two orders because a floating-point sum can depend on the order.
test.each([
  { rates: [4.9, 42.8], mean: 23.9 },
  { rates: [17.4, 59.3, 16.1, 2.2], mean: 23.8 },
  { rates: [2.2, 16.1, 59.3, 17.4], mean: 23.8 },
])('the mean of $rates is $mean', ({ rates, mean }) => {
  // Each rate needs its own child, as records of the same child and round would count once.
  const ids = rates.map((_, i) => `child-${i}`);
  const assessments = rates.map((rate_per_min, i) => {
    const { wave, ...read } = aBigAssessment('L2', 'BASELINE', { student_id: ids[i] });
    return { ...read, wave: { ...wave!, letter: { ...wave!.letter, rate_per_min } } };
  });
  const { rounds } = waveSummary({
    students: ids.map(student_id => aChild({ student_id })),
    assessments,
    benchmark: waveBenchmark(config),
  });
  expect(rounds[0]?.mean.letter).toBe(mean);
});

test('a club may set its own benchmark in part', () => {
  expect(waveBenchmark({ fluency_ref_cwpm: null, comp_ref_ratio: 0.7 })).toEqual({
    min_cwpm: 45,
    min_comp_ratio: 0.7,
  });
});
