/*
 * Browser tests that mount the paper cards and both record sheets from the real content bundles
 * and compare the text they draw. The sheets take their limits from `rules`, where each replaced
 * figure differs from the others, so an expected line also proves which rule it reads. `texts`
 * collects cleaned text by selector, and `task` narrows the search to one task by its heading.
 */
import { assert, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { waveBundle } from '../../../content/assessment/big-forms.ts';
import { placementBundle } from '../../../content/assessment/placement.ts';
import { mount } from '../../../testing/mount.tsx';
import { PlacementCardsPage } from './PlacementCardsPage.tsx';
import { PlacementSheet } from './PlacementSheet.tsx';
import { WaveSheet } from './WaveSheet.tsx';

// Besides ending the run when a bundle failed to load, this narrows both types, so that `.bundle`
// can be read below.
assert(placementBundle.ok && waveBundle.ok);
const { forms, igbo_tag_dictionary, scoring_rules } = placementBundle.bundle;
const bigForm = waveBundle.bundle.forms[0]!;

/** A figure of its own for each rule, so that a mix-up shows. */
const rules = {
  ...scoring_rules,
  hesitation_timeout_sec: 10,
  paragraph_max_true_errors_for_pass: 11,
  story_max_true_errors_for_pass: 12,
  real_words_min_for_nonword_check: 13,
  real_words_min_for_L2: 14,
  letters_min_for_L1: 15,
  letter_name_prompt_max_count: 16,
};

/**
 * Only text in the DOM counts. Neighbours with no space between them run together, as in
 * “thenA-th” below.
 */
const texts = (within: Element, selector: string) =>
  [...within.querySelectorAll(selector)].map(one => one.textContent.replace(/\s+/g, ' ').trim());
/**
 * Climbs from the title past its head row to the whole task, so it depends on the nesting that
 * SheetTask draws. The title must fit one heading only, or element() throws.
 */
const task = (title: string) =>
  page.getByRole('heading', { name: title }).element().parentElement!.parentElement!;

test('forms print in their own order however they are ticked, and nothing prints without one', async () => {
  const host = mount(<PlacementCardsPage />);
  const tick = (name: string) => page.getByRole('checkbox', { name }).click();
  // Queried anew with each call, because the pages change with the ticks.
  const printed = () => [...host.querySelectorAll<HTMLElement>('.print-page')];
  await tick('Form A');
  await tick('Form B');
  await expect.element(page.getByRole('button', { name: 'Print' })).toBeDisabled();
  expect(printed()).toEqual([]);

  // Both boxes start ticked, so the first two clicks cleared them. B is now ticked before A, yet
  // the five pages of A must come first.
  await tick('Form B');
  await tick('Form A');
  await expect
    .poll(() => printed().map(card => card.dataset['form']))
    .toEqual([...Array(5).fill('FORM_A'), ...Array(5).fill('FORM_B')]);
  // The tag that the placement sheet prints behind a word must stay off the cards.
  expect(host.textContent).not.toContain('A-th');
});

test('the placement sheet routes by the scoring rules and counts the words line by line', () => {
  const sheet = mount(<PlacementSheet form={forms[0]!} rules={rules} tags={igbo_tag_dictionary} />);
  // Takes the paragraph right behind a title, which SheetTask draws only for a task with a route.
  expect(texts(sheet, 'h3 + p')).toEqual([
    'Errors ≤ 11, fluent and not halting → 2 Story. Otherwise → 4 Words.',
    'Errors ≤ 12 and fluent → L4, go to 3. Otherwise → L3, end.',
    'Ask only if ] is on or after the word shown. Igbo answers count.',
    '≥ 13 right → 5. Otherwise → 6.',
    'Words ≥ 14 right → L2, end. Otherwise → 6.',
    '≥ 15 right → L1. Otherwise → L0.',
  ]);
  expect(sheet).toHaveTextContent('no answer in 10 s');
  expect(sheet).toHaveTextContent('only 16×');
  // The number at the end runs on over the lines: 6 words in the first, 10 in the second, so 16.
  // The tags don't count as words.
  expect(texts(task('1 Paragraph'), '[data-line]').slice(0, 2)).toEqual([
    'L1 Obi has a big red bag. 6',
    'L2 He puts his lunch in it, thenA-th helps his mother.A-th 16',
  ]);
  expect(texts(sheet, '[data-q=FA_Q2] th')).toEqual(['“farm.” L3']);
  expect(texts(sheet, '[data-q] [lang=ig]')).toHaveLength(5);
});

test('the big sheet routes by task numbers, and its timed grids count items, not lines', () => {
  const sheet = mount(<WaveSheet form={bigForm} rules={rules} />);
  expect(texts(sheet, 'h3 + p')).toEqual([
    'Errors ≤ 11, fluent and not halting → 2. Otherwise → 4.',
    'Placement: errors ≤ 12 and fluent → L4, otherwise L3.',
    'Ask only if the last word read is on or after the word shown. Igbo answers count.',
    '≥ 13 → 5, else 6',
    'Words ≥ 14 → L2, else 6',
    '≥ 15 → L1, else L0',
    '50 items · 60 s',
    '30 items · 60 s',
  ]);
  expect(sheet).toHaveTextContent(
    'Order. 1 passed → 2 → 3 → 7 → 8. Not passed → 4 → 5 / 6 → 7 → 8 → L2: 2 (timed) → 3; L0 / L1: skip 2 and 3.',
  );
  // The first child of a line is the number of its first item: 50 items in rows of ten start at 1,
  // 11 and so on to 41, and 30 in rows of five at 1, 6 and so on to 26.
  const rowStarts = (title: string) => texts(task(title), '[data-line] > :first-child').join(' ');
  expect(rowStarts('7 Letter-sound grid')).toBe('1 11 21 31 41');
  expect(rowStarts('8 Made-up word grid')).toBe('1 6 11 16 21 26');
  expect(texts(sheet, '[lang=ig]')).toEqual([]);
});
