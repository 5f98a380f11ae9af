import { expect, test } from 'vitest';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild } from '../../../testing/club/club.ts';
import { buildPractiseNext } from './practise-next.ts';

test.each([
  ['right', [1, 2]],
  ['wrong', [1, 2, 5]],
])('with the retelling marked %s, three of five answers are 60%%', (_, wrong) => {
  const check = aSkillCheck({ parts: { subtest5_understand: { wrong } } });
  const others = { assessments: [], sessions: [], sounds: [], today: '' };
  const { weakest } = buildPractiseNext({ ...others, student: aChild(), diagnostics: [check] });
  expect(weakest).toMatchObject([{ id: 'subtest5_understand', pct: 60 }]);
});
