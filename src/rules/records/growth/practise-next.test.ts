import { expect, test } from 'vitest';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { buildPractiseNext } from './practise-next.ts';

const here = aPlacementRun('L1');
const placed = aChild({ last_assessed_at: here.completed_at });
const scoresOnly = { ...here, has_marks: false };

test.each([
  ['a child who was never placed', aChild(), [], false],
  ['a placement on this device', placed, [here], false],
  ['a placement of which only the scores came', placed, [scoresOnly], true],
  ['a phone that has only the level', placed, [], false],
  ['a placement of a cycle that is over', placed, [scoresOnly], false, '2026-08-01'],
  ['the scores of another child', placed, [here, { ...scoresOnly, student_id: 'obi' }], false],
])(
  '%s says whether sounds are missing',
  (_, student, assessments, is_partial, today = '2026-02-07') => {
    const source = { student, assessments, sessions: [], diagnostics: [], sounds: [], today };
    expect(buildPractiseNext(source, aClub())).toMatchObject({ needs_work: [], is_partial });
  },
);

test.each([
  ['right', [1, 2]],
  ['wrong', [1, 2, 5]],
])('with the retelling marked %s, three of five answers are 60%%', (_, wrong) => {
  const check = aSkillCheck({ parts: { subtest5_understand: { wrong } } });
  const others = { assessments: [], sessions: [], sounds: [], today: '' };
  const { weakest } = buildPractiseNext({ ...others, student: aChild(), diagnostics: [check] });
  expect(weakest).toMatchObject([{ id: 'subtest5_understand', pct: 60 }]);
});

test('a check of one part leaves what the last whole one showed of the others', () => {
  const aCheckOf = (assessed_on: string, parts: Parameters<typeof aSkillCheck>[0]) =>
    aSkillCheck({ id: assessed_on, assessed_on, ...parts });
  const gap = { attempted: 2 };
  const sounds = { subtest2_sounds: gap, subtest3_blend: gap };
  const upperParts = { '4A': {}, subtest5_understand: {}, subtest6_grammar: {} };
  const diagnostics = [
    aCheckOf('2026-01-03', { parts: { ...sounds, subtest1_letters: gap } }),
    aCheckOf('2026-01-10', { parts: { ...sounds, ...upperParts } }),
    aCheckOf('2026-01-17', { parts: { subtest3_blend: {} } }),
  ];
  const others = { assessments: [], sessions: [], sounds: [], today: '' };
  const weakestAfter = (...checks: typeof diagnostics) =>
    buildPractiseNext({ ...others, student: aChild(), diagnostics: checks }).weakest;
  expect(weakestAfter(...diagnostics)).toMatchObject([
    { id: 'subtest2_sounds', diagnostic_id: '2026-01-10' },
  ]);

  const words = (wrong: number[]) =>
    aCheckOf('2026-01-24', { purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: { wrong } } });
  const [first, second] = diagnostics;
  const partsAfter = (check: SkillCheck) =>
    weakestAfter(first!, second!, check).map(({ id }) => id);
  expect(partsAfter(words([0, 1, 2]))).toEqual(['subtest2_sounds']);
  expect(partsAfter(words([0, 1, 2, 3]))).toContain('subtest3_blend');
});
