/*
 * Tests which parts of a skill check buildPractiseNext names as weakest, and when it reports that
 * the marks of the newest result are there. Each test fills the one list it is about and leaves
 * the others empty.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild } from '../../../testing/club/club.ts';
import { buildPractiseNext } from './practise-next.ts';

// The rows differ in item 5 alone, the retelling. Both must give 60, so that item counts neither
// as an answer nor as a question.
test.each([
  ['right', [1, 2]],
  ['wrong', [1, 2, 5]],
])('with the retelling marked %s, three of five answers are 60%%', (_, wrong) => {
  const check = aSkillCheck({ parts: { subtest5_understand: { wrong } } });
  const others = { assessments: [], sessions: [], sounds: [], today: '' };
  const { weakest } = buildPractiseNext({ ...others, student: aChild(), diagnostics: [check] });
  expect(weakest).toMatchObject([{ id: 'subtest5_understand', pct: 60 }]);
});

test('the two weakest parts are of the last skill check that was no made-up word check', () => {
  const others = { assessments: [], sessions: [], sounds: [], today: '' };
  const aCheckOn = (assessed_on: string, check: Parameters<typeof aSkillCheck>[0]) =>
    aSkillCheck({ id: assessed_on, assessed_on, ...check });
  // The newest check is a made-up word check and must be passed over for the one of 17 January.
  // That one has three parts cut short, of which two may be named. The ids are the dates, so the
  // expected rows show which check was used.
  const diagnostics = [
    aCheckOn('2026-01-10', { parts: { subtest1_letters: { attempted: 1 } } }),
    aCheckOn('2026-01-17', {
      parts: {
        subtest2_sounds: { attempted: 3 },
        subtest3_blend: { attempted: 2 },
        subtest6_grammar: { attempted: 0 },
      },
    }),
    aCheckOn('2026-01-24', {
      purpose: 'MOVE_UP_CHECK',
      parts: { subtest3_blend: { attempted: 1 } },
    }),
  ];
  const { weakest } = buildPractiseNext({ ...others, student: aChild(), diagnostics });
  expect(weakest.map(({ id, diagnostic_id }) => [id, diagnostic_id])).toEqual([
    ['subtest6_grammar', '2026-01-17'],
    ['subtest2_sounds', '2026-01-17'],
  ]);
});

test('a result that a phone sent without its marks says nothing of the sounds, until a newer one does', () => {
  // Give the results oldest first: the last one sets the child's `last_assessed_at`.
  const hasMarks = (...results: [day: string, has_marks: boolean][]) => {
    const assessments = results.map(([assessed_on, has_marks]) => {
      const at = `${assessed_on}T10:00:00.000Z`;
      return aPlacement({ assessment_id: at, assessed_on, completed_at: at, has_marks });
    });
    const last_assessed_at = assessments.at(-1)?.completed_at ?? null;
    const student = aChild({ last_assessed_at });
    const others = { diagnostics: [], sessions: [], sounds: [], today: '' };
    return buildPractiseNext({ ...others, student, assessments }).has_marks;
  };
  // A child with no result has no marks that could be lacking.
  expect(hasMarks()).toBe(true);
  expect(hasMarks(['2026-01-10', false])).toBe(false);
  expect(hasMarks(['2026-01-10', false], ['2026-02-07', true])).toBe(true);
});
