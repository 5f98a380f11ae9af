/*
 * Runs checkWaveBundle on the built-in forms with one value changed and compares the complete list
 * of problems, in order. A fault that sets off an extra message therefore fails a row just as a
 * missing one does. The changed value is named by a dotted path, while the expected problems use
 * the checker's own bracketed paths.
 */
import { expect, test } from 'vitest';
import { builtInBigForms } from '../../../testing/assessment/big-assessments.ts';
import { builtInPlacement } from '../../../testing/assessment/placement-runs.ts';
import { withValueAt } from '../../../testing/with-value-at.ts';
import { checkWaveBundle } from './check-wave-bundle.ts';

/**
 * The placement can be swapped per call; by default the built-in one is used, so made-up words are
 * compared with it.
 */
function problemsOf(value: unknown, placement = builtInPlacement()): string[] {
  return checkWaveBundle(value, placement).errors.map(({ path, message }) => `${path}: ${message}`);
}

const A = '$.forms[0]';
const QUESTION = `${A}.orf.comprehension_questions[1]`;

// Some faults have a second effect that must be named too. Giving form 1 the id WAVE_A is both a
// duplicate and the loss of WAVE_B. Without the full stop on token 54, the last of seven sentences
// has no end, so answer index 6 falls outside 0..5. With a closing quote after the full stop the
// sentence still counts as ended, so that row expects no problem.
test.each<[path: string, value: unknown, problems: string[]]>([
  ['forms', (forms: unknown[]) => [forms[0], forms[2]], ['$.forms: missing forms: WAVE_B']],
  [
    'forms.1.form_id',
    'WAVE_A',
    ['$.forms[1].form_id: duplicate form WAVE_A', '$.forms: missing forms: WAVE_B'],
  ],
  [
    'forms.0.gate.paragraph.early_stop_sentence_end_index',
    4,
    [
      `${A}.gate.paragraph.early_stop_sentence_end_index: must be the end of the first sentence (index 5)`,
    ],
  ],
  [
    'forms.0.gate.letter_sounds.0.grapheme',
    'S',
    [`${A}.gate.letter_sounds[0].grapheme: letter sounds must be non-empty and lowercase`],
  ],
  [
    'forms.0.letter_grid.items',
    (items: string[]) => ['A', ...items.slice(2)],
    [
      `${A}.letter_grid.items: expected 50 items, got 49`,
      `${A}.letter_grid.items[0]: letter sounds must be non-empty and lowercase`,
    ],
  ],
  ['forms.0.nonword_grid.time_limit_sec', 90, [`${A}.nonword_grid.time_limit_sec: must be 60`]],
  ['forms.0.nonword_grid.row_length', 10, [`${A}.nonword_grid.row_length: must be 5`]],
  [
    'forms.0.nonword_grid.items.1',
    'nak',
    [`${A}.nonword_grid.items[1]: nonword "nak" is already used at ${A}.nonword_grid.items[0]`],
  ],
  [
    'forms.0.nonword_grid.items.0',
    'pog',
    [`${A}.nonword_grid.items[0]: nonword "pog" is already in IG_EN_TARL_EGRA_V1 (FORM_A)`],
  ],
  [
    'forms.0.orf.tokens.54',
    'hat',
    [
      `${A}.orf.tokens: the passage must end with a full stop, question mark or exclamation mark`,
      `${A}.orf.comprehension_questions[4].answer_sentence_index: index 6 is out of range (0..5)`,
    ],
  ],
  ['forms.0.orf.tokens.54', 'hat.”', []],
  [
    'forms.0.orf.first_line_words',
    8,
    [`${A}.orf.first_line_words: first line has 9 words (line_breaks[0] + 1), not 8`],
  ],
  [
    'forms.0.orf.comprehension_questions.1.unlock_after_word_index',
    14,
    [
      `${QUESTION}.unlock_after_word_index: unlocks at index 14, before the answer sentence ends (index 15)`,
    ],
  ],
  [
    'forms.1.orf.comprehension_questions.0.q_id',
    'WA_Q1',
    ['$.forms[1].orf.comprehension_questions[0].q_id: duplicate q_id WA_Q1'],
  ],
  [
    'forms.0.orf.comprehension_questions.1.expected_concepts',
    [],
    [`${QUESTION}.expected_concepts: needs at least one expected answer`],
  ],
])('content with a fault in %s names the fault', (path, value, problems) => {
  expect(problemsOf(withValueAt(builtInBigForms(), path, value))).toEqual(problems);
});

test('a list in place of the content is the only problem named', () => {
  expect(problemsOf([])).toEqual(['$: expected an object']);
});

// The same "pog" is reported in the table above, where the placement content is present.
test('without sound placement content its made-up words are not compared', () => {
  const content = withValueAt(builtInBigForms(), 'forms.0.nonword_grid.items.0', 'pog');
  expect(checkWaveBundle(content, null).ok).toBe(true);
});
