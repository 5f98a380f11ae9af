import { expect, test } from 'vitest';
import { decodabilityFor } from '../../rules/course/words/decodability.ts';
import { CHECKER_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { builtInBigForms } from '../../testing/assessment/big-assessments.ts';
import { builtInPlacement } from '../../testing/assessment/placement-runs.ts';

/* What holds for every text that a child reads in a placement or a big assessment. */

const PLACEMENTS = builtInPlacement().forms;
const BIG_FORMS = builtInBigForms().forms;

/** Each text with the letters that fit in a printed row. */
const TEXTS = [
  ...PLACEMENTS.flatMap(({ form_id, paragraph, story_orf }) => [
    { name: `the paragraph of ${form_id}`, text: paragraph, width: 50 },
    { name: `the story of ${form_id}`, text: story_orf, width: 65 },
  ]),
  ...BIG_FORMS.flatMap(({ form_id, gate, orf }) => [
    { name: `the paragraph of ${form_id}`, text: gate.paragraph, width: 58 },
    { name: `the passage of ${form_id}`, text: orf, width: 62 },
  ]),
];

test.each(TEXTS)('each line of $name is one sentence and fits in a row', ({ text, width }) => {
  text.line_breaks.forEach((end, line) => {
    const start = (text.line_breaks[line - 1] ?? -1) + 1;
    const sentence = text.tokens.slice(start, end + 1).join(' ');
    expect(sentence).toMatch(/^[A-Z][^.!?]*[.!?]$/);
    expect(sentence.length, sentence).toBeLessThanOrEqual(width);
  });
});

test.each(TEXTS)('a note on a watch word of $name names that word', ({ text }) => {
  for (const { index, note } of text.igbo_watch_indices) {
    expect(note.split(' ')[0]).toBe(text.tokens[index]!.replace(/[.,!]$/, ''));
  }
});

// A pass allows three errors, so one such word more would fail a child who knows the course.
test.each([
  ...PLACEMENTS.map(({ label, paragraph }) => ({ label, paragraph })),
  ...BIG_FORMS.map(({ label, gate }) => ({ label, paragraph: gate.paragraph })),
])('the paragraph of $label has three words that F2 is never taught', ({ label, paragraph }) => {
  const text = paragraph.tokens.join(' ');
  const { out_words } = decodabilityFor(text, 'B2', 'L12', CHECKER_LEXICON);
  const [name = ''] = label.toLowerCase().match(/(?<=\()\w+/) ?? [];
  expect(out_words.filter(word => word !== name)).toHaveLength(3);
});
