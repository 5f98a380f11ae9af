/*
 * Pins down the built-in placement content, so that an edit to a text can't quietly move the
 * indices written by hand beside it. The forms come through the testing helper, while the
 * validation result is read straight from the content module. One test wants no validation errors,
 * one compares the passages with fixed positions, and one weighs the two forms against each other
 * by their untaught words.
 */
import { expect, test } from 'vitest';
import { decodabilityFor } from '../../rules/course/words/decodability.ts';
import { CHECKER_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { builtInPlacement } from '../../testing/assessment/placement-runs.ts';
import { placementBundle } from './placement.ts';

const { forms } = builtInPlacement();
/**
 * Gives form by form, paragraph before story; the expected shapes below rely on this order.
 */
const passages = forms.flatMap(form => [form.paragraph, form.story_orf]);

test('the built-in placement content passes its checks', () => {
  expect(placementBundle.errors).toEqual([]);
});

test('each form has its fixed word counts, lines and watch words', () => {
  const shape = passages.map(passage => ({
    lineBreaks: passage.line_breaks.join(' '),
    watch: passage.igbo_watch_indices.map(({ index, tag_hint }) => `${index} ${tag_hint}`).join(),
  }));
  // Line breaks are the last word of each line, counted from 0: '5 15 22 31' means lines of 6, 10,
  // 7 and 9 words, 32 in all. A word added to the first line would raise all four numbers and
  // shift the watch words after it.
  expect(shape).toEqual([
    { lineBreaks: '5 15 22 31', watch: '12 A-th,15 A-th,16 A-th,22 A-vf' },
    {
      lineBreaks: '5 17 31 38 47 56 62',
      watch: '10 A-th,22 A-vw,38 E-cd,57 A-th,62 A-th',
    },
    { lineBreaks: '5 15 23 31', watch: '5 A-vw,10 A-vw,12 A-th,16 A-th,27 E-ep' },
    {
      lineBreaks: '8 20 32 40 50 59',
      watch: '25 E-ep,26 E-ep,35 E-cd,40 E-cd,52 A-th,57 E-ep',
    },
  ]);
});

test('both forms have equally many words that the course does not teach', () => {
  const counts = forms.map(({ label, paragraph, story_orf }) => {
    // Paragraph and story are counted together, so a harder paragraph can be offset by an easier
    // story.
    const text = [...paragraph.tokens, ...story_orf.tokens].join(' ');
    const { out_words } = decodabilityFor(text, 'INT', 'L12', CHECKER_LEXICON);
    // Drops the children's names, which stand in the label. This is a substring match, so a short
    // word that happens to occur inside the label, such as "form", is dropped too.
    return out_words.filter(word => !label.toLowerCase().includes(word)).length;
  });
  // A gap of one word passes and a gap of two fails; the message then shows both counts.
  expect(Math.abs(counts[0]! - counts[1]!), counts.join(' and ')).toBeLessThanOrEqual(1);
});
