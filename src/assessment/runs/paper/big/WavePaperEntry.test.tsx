/*
 * Types one whole big sheet through the page and then checks the stored record. The run covers the
 * refusal to start without a round, a section entered against the rules, two grids, and the
 * passage that was skipped and then opened by hand. Each step depends on the section left open by
 * the one before.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { router } from '../../../../shell/routing/router.ts';
import { getStore } from '../../../../store/store.ts';
import { arriveAt } from '../../../../testing/arrive.ts';
import { aChild } from '../../../../testing/club/club.ts';
import { mount } from '../../../../testing/mount.tsx';
import { signInAs } from '../../../../testing/sign-in.ts';
import { WavePaperEntry } from './WavePaperEntry.tsx';

/**
 * Matches the start of the name only, since the rest of the button's wording differs between
 * sections.
 */
const done = () => page.getByRole('button', { name: /^Done/ }).click();
/**
 * The heading of the open section. Waiting for its text shows that the page has moved on before
 * the next taps.
 */
const section = () => page.getByTestId('wave-paper-part');
const tap = (name: string) => page.getByRole('button', { name }).click();
const choose = (name: string) => page.getByRole('radio', { name }).click();

test('a big sheet is typed in section by section, with the passage that the rules skip', async () => {
  // Teacher, child and route must be in place before mounting, as the page opens its sheet from
  // them.
  await signInAs('TEACHER');
  await getStore().students.put(aChild());
  await arriveAt('/paper/wave', { student: 'child-1' });
  mount(<WavePaperEntry />);

  // Pressed with nothing chosen, to see the message about the round.
  await tap('Start entering');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Tick Baseline, Midline');
  await choose('Midline');
  await choose('Big form 1');
  await tap('Start entering');
  await choose('Halting');
  await done();
  await expect.element(section()).toHaveTextContent('4 Words');
  await tap('Paper has 6 Letter sounds');
  await tap('Enter Letter sounds anyway');
  await done();

  await expect.element(section()).toHaveTextContent('7 Letter-sound grid');
  const grid = page.getByTestId('wave-paper-grid').getByRole('button');
  // The second letter is marked wrong. The record counts from 1, so it is stored as 2.
  await grid.nth(1).click();
  await tap('Mark last letter');
  await expect.element(grid.nth(22)).toHaveAccessibleName('23 x');
  // Button 22 counted from 0 is letter 23, and picking it fills the box with 23. One wrong among
  // 23 leaves 22 right, which in 60 seconds is 22 per minute.
  await grid.nth(22).click();
  const [time, last] = [page.getByRole('spinbutton').first(), page.getByRole('spinbutton').last()];
  await time.fill('60');
  await expect.element(last).toHaveValue(23);
  await expect
    .element(page.getByTestId('wave-paper-live'))
    .toHaveTextContent('Right: 22 · Per minute: 22');
  await done();
  // The locators are looked up anew at each use, so `time` now means the box of the next timed
  // section. Its last item stays empty, as the hint allows when the reader finished early.
  await time.fill('50');
  await done();

  await expect.element(section()).toHaveTextContent('9 After the child leaves');
  // The passage was skipped, and this button brings it back although the sheet has already reached
  // its last section.
  await tap('Paper has 2 Passage');
  await expect.element(section()).toHaveTextContent('2 Passage');
  await time.fill('60');
  await last.fill('3');
  await done();
  await page.getByRole('checkbox', { name: 'L1-TH' }).click();
  await done();
  await expect.element(page.getByTestId('paper-off-route')).toHaveTextContent('once');
  await tap('Save');

  // Waits for the page to leave the sheet before the store is read.
  await expect.poll(() => router.path).toBe('/assess/wave');
  const [record] = await getStore().assessments.query({ cohort_id: 'club-1' });
  // Compares only the fields named here. The single override is the step to Letter sounds, where
  // the rules expected another section.
  expect(record).toMatchObject({
    source: 'PAPER',
    computed_result: { assigned_level: 'L1' },
    paper_route_overrides: [{ expected: 'S3A', entered: 'S4' }],
    wave: {
      wave: 'MIDLINE',
      letter: { correct_count: 22, incorrect_indices: [2] },
      orf: { last_item_index: 3, skipped_by_rule: false },
      l1_flags: ['L1-TH'],
    },
  });
});
