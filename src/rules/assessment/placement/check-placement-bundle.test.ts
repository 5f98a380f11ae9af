/*
 * Breaks the built-in placement content in one place at a time and compares the problems that the
 * validator lists. Each table row gives a path, a new value and the full list of expected
 * problems. The order in that list follows the order of the checks: scoring rules and tags come
 * before the forms that refer to them.
 */
import { expect, test } from 'vitest';
import { builtInPlacement } from '../../../testing/assessment/placement-runs.ts';
import { withValueAt } from '../../../testing/with-value-at.ts';
import { validatePlacementBundle } from './check-placement-bundle.ts';

/** The problems of the built-in content once the value at `path` is replaced. */
function problemsWith(path: string, value: unknown): string[] {
  // The path is written with dots and numbers, as in `forms.1.form_id`, while problems are
  // reported as `$.forms[1].form_id`. A function as the value works on what stood there before.
  const bundle = withValueAt(builtInPlacement(), path, value);
  return validatePlacementBundle(bundle).errors.map(error => `${error.path}: ${error.message}`);
}

const RULES = '$.scoring_rules';
const PARAGRAPH = '$.forms[0].paragraph';
const ACCENTS = '$.igbo_tag_dictionary.accent_exempt';

// One wrong value can cause several problems. For the line breaks 5, 99, 5, 31 the 99 is out of
// range and is skipped in the comparison, so the second 5 is measured against the first and isn't
// larger.
test.each<[path: string, value: unknown, problems: string[]]>([
  ['unicode_normalization', 'NFD', ['$.unicode_normalization: must be "NFC"']],
  ['forms', (forms: unknown[]) => forms.slice(0, 1), ['$.forms: missing forms: FORM_B']],
  [
    'forms.1.form_id',
    'FORM_A',
    ['$.forms[1].form_id: duplicate form FORM_A', '$.forms: missing forms: FORM_B'],
  ],
  [
    'scoring_rules.story_time_limit_sec',
    30.5,
    [
      `${RULES}.story_time_limit_sec: expected a non-negative integer`,
      '$.forms[0].story_orf.time_limit_sec: must equal scoring_rules.story_time_limit_sec',
      '$.forms[1].story_orf.time_limit_sec: must equal scoring_rules.story_time_limit_sec',
    ],
  ],
  [
    'scoring_rules.promotion_thresholds.B_to_C.require_paragraph_fluid',
    1,
    [`${RULES}.promotion_thresholds.B_to_C.require_paragraph_fluid: expected a boolean`],
  ],
  [
    'forms.0.story_orf.time_limit_sec',
    45,
    ['$.forms[0].story_orf.time_limit_sec: must equal scoring_rules.story_time_limit_sec'],
  ],
  [
    'forms.0.paragraph.total_words',
    31,
    [`${PARAGRAPH}.total_words: total_words is 31 but there are 32 tokens`],
  ],
  [
    'forms.0.paragraph.line_breaks',
    [5, 99, 5, 31],
    [
      `${PARAGRAPH}.line_breaks[1]: index 99 is out of range (0..31)`,
      `${PARAGRAPH}.line_breaks[2]: line_breaks must be strictly increasing`,
    ],
  ],
  [
    'forms.0.paragraph.line_breaks',
    [],
    [`${PARAGRAPH}.line_breaks: last line break must be 31 (tokens − 1)`],
  ],
  [
    'forms.0.paragraph.igbo_watch_indices.0.tag_hint',
    'A-xx',
    [`${PARAGRAPH}.igbo_watch_indices[0].tag_hint: tag A-xx is not in igbo_tag_dictionary`],
  ],
  [
    'forms.1.story_orf.comprehension_questions.2.q_id',
    'FB_Q1',
    ['$.forms[1].story_orf.comprehension_questions[2].q_id: duplicate q_id FB_Q1'],
  ],
  [
    'forms.1.story_orf.comprehension_questions.0.ig_support_prompt',
    'Gịnị?'.normalize('NFD'),
    [
      '$.forms[1].story_orf.comprehension_questions[0].ig_support_prompt: string is not Unicode NFC',
    ],
  ],
  [
    'igbo_tag_dictionary.accent_exempt.1.counts_as_error',
    true,
    [`${ACCENTS}[1].counts_as_error: must be false in accent_exempt`],
  ],
  [
    'forms.0.real_words',
    (words: unknown[]) => words.slice(1),
    ['$.forms[0].real_words: expected 5 items, got 4'],
  ],
])('%s with a wrong value is reported where it stands (case %#)', (path, value, problems) => {
  // The whole list is compared, so an extra problem fails a case just as a missing one does.
  expect(problemsWith(path, value)).toEqual(problems);
});

test('a tag listed twice is reported together with the one it displaced', () => {
  // Overwriting A-vf with A-th leaves A-th twice and A-vf nowhere, so the watched word that still
  // points to A-vf is reported as well.
  expect(problemsWith('igbo_tag_dictionary.accent_exempt.2.code', 'A-th')).toEqual([
    `${ACCENTS}[2].code: duplicate tag A-th`,
    `${ACCENTS}: missing tags: A-vf`,
    `${PARAGRAPH}.igbo_watch_indices[3].tag_hint: tag A-vf is not in igbo_tag_dictionary`,
  ]);
});

test('the story limit must lie within the minute', () => {
  // Both values lie just outside the range 1..60.
  for (const limit of [0, 61]) {
    const problems = problemsWith('scoring_rules.story_time_limit_sec', limit);
    // Only the first problem is compared, because the forms keep their own limit, which no longer
    // equals the changed rule and adds problems of its own.
    expect(problems[0]).toBe(`${RULES}.story_time_limit_sec: must be in 1..60`);
  }
});

test('content that is no object at all is one problem', () => {
  // An array doesn't pass as an object, and the checks of single fields are then skipped, so no
  // further problems follow.
  expect(validatePlacementBundle([])).toEqual({
    ok: false,
    errors: [{ path: '$', message: 'expected an object' }],
  });
});
