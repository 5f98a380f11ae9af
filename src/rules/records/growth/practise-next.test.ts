import { expect, test } from 'vitest';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aChild } from '../../../testing/club/club.ts';
import { buildPractiseNext } from './practise-next.ts';

const here = aPlacementRun('L1');
const placed = aChild({ last_assessed_at: here.completed_at });
const scoresOnly = { ...here, has_marks: false };

test.each([
  ['a child who was never placed', aChild(), [], false],
  ['a placement on this device', placed, [here], false],
  ['a placement of which only the scores came', placed, [scoresOnly], true],
  ['a placement of which only the level came', placed, [], true],
  ['the scores of another child', placed, [here, { ...scoresOnly, student_id: 'obi' }], false],
])('%s says whether sounds are missing', (_, student, assessments, is_partial) => {
  const source = { student, assessments, sessions: [], diagnostics: [], sounds: [], today: '' };
  expect(buildPractiseNext(source)).toMatchObject({ needs_work: [], is_partial });
});
