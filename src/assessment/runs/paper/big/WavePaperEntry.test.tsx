import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { DEFAULT_WAVE_WINDOWS } from '../../../../rules/assessment/big/assessment-windows.ts';
import { router } from '../../../../shell/routing/router.ts';
import { session } from '../../../../shell/session/session.ts';
import { getStore } from '../../../../store/store.ts';
import { arriveAt } from '../../../../testing/arrive.ts';
import { aBigAssessment } from '../../../../testing/assessment/big-assessments.ts';
import { aChild, aClub } from '../../../../testing/club/club.ts';
import { mount } from '../../../../testing/mount.tsx';
import { signInAs } from '../../../../testing/sign-in.ts';
import { WavePaperEntry } from './WavePaperEntry.tsx';

const done = () => page.getByRole('button', { name: /^Done/ }).click();
const section = () => page.getByTestId('wave-paper-part');
const tap = (name: string) => page.getByRole('button', { name }).click();
const choose = (name: string) => page.getByRole('radio', { name }).click();

test('a big sheet is typed in section by section, with the passage that the rules skip', async () => {
  await signInAs('TEACHER');
  await getStore().students.put(aChild());
  await arriveAt('/paper/wave', { student: 'child-1' });
  mount(<WavePaperEntry />);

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
  await expect.element(page.getByRole('alert')).toHaveTextContent('No letter is marked.');
  await done();

  await expect.element(section()).toHaveTextContent('7 Letter-sound grid');
  const grid = page.getByTestId('wave-paper-grid').getByRole('button');
  await grid.nth(1).click();
  await tap('Mark last letter');
  await expect.element(grid.nth(22)).toHaveAccessibleName('23 x');
  await grid.nth(22).click();
  const [time, last] = [page.getByRole('spinbutton').first(), page.getByRole('spinbutton').last()];
  await time.fill('60');
  await expect.element(last).toHaveValue(23);
  await expect
    .element(page.getByTestId('wave-paper-live'))
    .toHaveTextContent('Right: 22 · Per minute: 22');
  await done();
  await time.fill('50');
  await done();

  await expect.element(section()).toHaveTextContent('9 After the child leaves');
  await tap('Paper has 2 Passage');
  await expect.element(section()).toHaveTextContent('2 Passage');
  await time.fill('60');
  await last.fill('3');
  await done();
  await page.getByRole('checkbox', { name: 'L1-TH' }).click();
  await done();
  await expect.element(page.getByTestId('paper-off-route')).toHaveTextContent('once');
  await tap('Save');

  await expect.poll(() => router.path).toBe('/assess/wave');
  const [record] = await getStore().assessments.query({ cohort_id: 'club-1' });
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

test('a round that the child has behind it is questioned before its result is replaced', async () => {
  await signInAs('TEACHER');
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  await getStore().cohorts.put(aClub({ config }));
  await session.refreshCohort();
  await getStore().students.put(aChild());
  await getStore().assessments.put(aBigAssessment('L1'));
  await arriveAt('/paper/wave', { student: 'child-1' });
  mount(<WavePaperEntry />);

  const date = page.getByLabelText('Date on the paper');
  const question = page.getByTestId('wave-paper-round');
  await choose('Baseline');
  await date.fill('2026-03-07');
  await expect.element(question).toHaveTextContent('this sheet would take its place');
  await date.fill('2026-01-10');
  await expect.element(question).toHaveTextContent('this earlier sheet would not count beside it');
  // As somebody types the date, the field is empty until all of it is there.
  await date.fill('');
  await expect.element(question).not.toBeInTheDocument();
  await date.fill('2026-03-28');
  await expect.element(question).toHaveTextContent('check of Sat 28 Mar is the Midline. Tick that');
  await choose('Midline');
  await expect.element(question).not.toBeInTheDocument();
});
