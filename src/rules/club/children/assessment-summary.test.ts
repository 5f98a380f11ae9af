/*
 * Checks the labelled rows that sum up a placement, the wording of a changed level, and the order
 * of a child's history. Fixtures are built whole and then overridden, so a case states only the
 * fields it depends on.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { assessmentHistory, assessmentSummary } from './assessment-summary.ts';

/**
 * Keyed by label, so toEqual also fails on an extra row, but the order of the rows goes unchecked.
 */
const rowsOf = (assessment: Assessment) =>
  Object.fromEntries(assessmentSummary(assessment).map(({ label, value }) => [label, value]));

test('a summary has a row for each part that the child came to, and none for the others', () => {
  const { subtasks } = aPlacementRun('L4');
  const story = { ...subtasks.story_orf!, cwpm: 41, true_errors: 1 };
  // 2 of 3 is a ratio of 0.666…, which the summary rounds to 67%.
  const questions = {
    ...subtasks.comprehension!,
    correct_count: 2,
    activated_question_count: 3,
    accuracy_ratio: 2 / 3,
  };
  const assessment = aPlacement({
    result: { assigned_level: 'L4', diagnostic_persona: 'P4_DECODE_NO_COMP' },
    tags: { 'E-ep': 2 },
  });
  // The subtasks are replaced, not merged: letter sounds, words and made-up words are absent and
  // must give no rows.
  const withParts = {
    ...assessment,
    subtasks: {
      paragraph: { ...subtasks.paragraph!, true_errors: 2, fluent_sentence_reading: true },
      story_orf: story,
      comprehension: questions,
    },
  };
  expect(rowsOf(withParts)).toEqual({
    'Reading level': 'L4 · Story',
    Profile: 'P4 · Decodes, low comprehension',
    'Suggested level': 'Advanced',
    'Ready to move up': 'No',
    Paragraph: '2 errors, fluent',
    Story: '41 correct words per minute, 1 error',
    Questions: '2 / 3 (67%)',
    Marks: 'E-ep × 2',
  });
  const refused = aPlacement({ status: 'ABORTED_NO_ASSENT', result: null });
  expect(rowsOf(refused)).toEqual({ Result: 'The child did not agree to be assessed.' });
});

// The last case chooses the very level that was suggested, so no note about a change may appear.
test.each([
  ['ODUM_B', 'Intermediate — changed by lead teacher, suggested Fundamental 1'],
  ['MIXED_BC', 'Intermediate + Advanced — changed by lead teacher, suggested Fundamental 1'],
  ['UGO_A1', 'Fundamental 1'],
] as const)(
  'a level that the lead teacher changed to %s stands beside the suggested one',
  (teacher_override_group, level) => {
    expect(rowsOf(aPlacement({ result: { teacher_override_group } }))).toMatchObject({
      Level: level,
    });
  },
);

test('the history of a child lists finished assessments, the newest first', () => {
  const on = (assessment_id: string, assessed_on: string, fields: Partial<Assessment> = {}) =>
    ({ ...aPlacement({ assessment_id, assessed_on }), ...fields }) as Assessment;
  // The open assessment has the latest date yet must be left out; of the two from 17 January, the
  // one entered later comes first.
  const history = assessmentHistory([
    on('first', '2026-01-10'),
    on('refused', '2026-01-17', { status: 'ABORTED_NO_ASSENT' }),
    on('open', '2026-01-24', { status: 'IN_PROGRESS' }),
    on('later that day', '2026-01-17', { entered_at: '2026-01-17T11:00:00.000Z' }),
  ]);
  expect(history.map(({ assessment_id }) => assessment_id)).toEqual([
    'later that day',
    'refused',
    'first',
  ]);
});
