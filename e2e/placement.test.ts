/*
 * Takes one child through two placement assessments and cuts the power in the middle of a step,
 * again and again. After each cut the same step must be open with its marks, reminder, timer or
 * answers as they were. Everything acts on the one `page` shared by the support module, so the
 * steps depend on strict order. The halting paragraph leads through words and sounds, the fluent
 * one to the story and its questions.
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

/**
 * Looks at the step now on the page, so counts start afresh with each step.
 */
const looks = (look: string) => page.locator(`[data-index][data-look="${look}"]`).allInnerTexts();

/** As an adult would, from the child's row. */
async function startAssessment(child: string): Promise<void> {
  await openPage('/students');
  await tap(`More for ${child}`);
  await page.getByRole('menuitem', { name: 'Placement' }).tap();
  await page.getByText(`${child} said yes to start`).tap();
  await tap('Start');
}

test('a phone that dies in the middle of any part goes on where it was', async () => {
  await setUpClubWith('Ada');
  await startAssessment('Ada');

  await item(2).tap();
  await item(4).tap();
  // A second tap turns an error into a self-correction: item 2 stays the one error, item 4 the one
  // corrected.
  await item(4).tap();
  await cutThePower();
  await hasStep('Paragraph');
  expect(await looks('error')).toHaveLength(1);
  expect(await looks('self-corrected')).toHaveLength(1);

  await page.getByText('Halting (word by word)').tap();
  await tap('Paragraph done');
  await item(0).tap();
  await item(1).tap();
  await cutThePower();
  await hasStep('Words');
  expect(await looks('error')).toHaveLength(2);

  await tap('Words done');
  await tap('Practice done — start');
  await item(3).tap();
  await cutThePower();
  await hasStep('Made-up words');
  expect(await looks('error')).toHaveLength(1);

  await tap('Made-up words done');
  await tap('Remind: say the sound');
  await cutThePower();
  await hasStep('Letter sounds');
  await page.getByRole('button', { name: 'Reminder used' }).waitFor();
  await tap('Letter sounds done');
  await tap('Show the result');
  await page.getByText('First assessment: Ada joins Fundamental 1.').waitFor();

  // The second time Ada reads the story.
  await startAssessment('Ada');
  await page.getByText('Fluent sentence reading').tap();
  await tap('Paragraph done');
  // Some children need a while before they begin.
  await letPass(4);
  await tap('Start timer');
  await item(2).tap();
  await letPass(0.1);
  await cutThePower();
  await hasStep('Story');
  expect(await looks('error')).toHaveLength(1);
  expect(await page.getByRole('timer').innerText()).toMatch(/^0:[0-5]\d$/);

  // The second error is marked before the long sleep and must still be there once time is up.
  await item(5).tap();
  await sleepForLong();
  await page.getByText('Time!').waitFor();
  expect(await looks('error')).toHaveLength(2);
  await page.locator('[data-index]').last().tap();
  await page.getByText('Fluent (reads in phrases)').tap();
  await tap('Story done');
  await tap('✓ Right');
  await tap('English');
  await cutThePower();
  await hasStep('Questions');
  // One answer was stored before the cut, so the second question is next.
  await page.getByText('Question 2 of 5 · answered 1').waitFor();
});
