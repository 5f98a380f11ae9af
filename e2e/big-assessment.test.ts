/*
 * Takes one child through a whole big assessment on a phone and cuts the power at several steps.
 * After each cut the test looks for the step, the marked items, the timer or the note that stood
 * there before. The helpers act on one page that they share, so the steps must run in this order.
 */
import { expect, test } from 'vitest';
import {
  cutThePower,
  hasStep,
  item,
  letPass,
  openPage,
  page,
  setUpClubWith,
  sleepForLong,
  tap,
} from './support/phone.ts';

/** After as long as a child needs for it. */
async function finishReading(): Promise<void> {
  // Moves the page's clock on by 20 seconds, so the test itself does not wait.
  await page.clock.fastForward(20_000);
  await tap('Finished – stop timer');
}

async function startBigAssessment(child: string): Promise<void> {
  await openPage('/assessment/big');
  await tap('Assess a child now ↓');
  await tap(child);
  await page.getByRole('link', { name: 'Start big assessment' }).tap();
  await page.getByText('Which one').waitFor();
  await page.getByText(`${child} said yes to start`).tap();
  await tap('Start');
}

test('a phone that dies in the middle of a big assessment goes on where it was', async () => {
  await setUpClubWith('Ada');
  await startBigAssessment('Ada');
  await cutThePower();
  await hasStep('Welcome');

  await tap('The child is ready');
  await page.getByText('Halting (word by word)').tap();
  await tap('Paragraph done');
  for (const index of [0, 1, 2, 3, 4]) await item(index).tap();
  await tap('Step down');
  await item(1).tap();
  await cutThePower();
  await hasStep('Letter sounds');
  expect(await item(1).getAttribute('data-look')).toBe('error');

  await tap('Letter sounds done');
  await tap('Start timer');
  await item(5).tap();
  await letPass(0.1);
  await cutThePower();
  await hasStep('Letter sounds (timed)');
  expect(await item(5).getAttribute('aria-pressed')).toBe('true');
  // The timer has to be running below one minute: 0:54 passes, 1:00 does not.
  expect(await page.getByTestId('wave-timer').innerText()).toMatch(/^0:[0-5]\d$/);

  await item(7).tap();
  await sleepForLong();
  await page.getByText('Time!').waitFor();
  // Item 5 was marked before the power cut and item 7 after it, and both must outlast the sleep.
  for (const index of [5, 7]) {
    expect(await item(index).getAttribute('aria-pressed')).toBe('true');
  }
  await item(30).tap();
  await cutThePower();
  // Items are counted from 0, so item 30 is the 31st.
  expect(await page.getByTestId('wave-last').innerText()).toBe('31');

  await tap('Next');
  await tap('Start timer');
  await finishReading();
  await tap('Next');
  await tap('The child has left');
  await page.getByLabel('One-line note').fill('Very tired');
  await cutThePower();
  // Tapped a second time because this step is asked again after the cut, while the note is kept.
  await tap('The child has left');
  expect(await page.getByLabel('One-line note').inputValue()).toBe('Very tired');
  await tap('Save');
  await page.getByText('Saved. Nothing here goes on the big screen.').waitFor();
});
