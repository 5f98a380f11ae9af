import type { Page } from 'playwright-core';
import { goTo, press, pressLink } from './adult.ts';
import { choose, rowOf } from './children.ts';

/*
 * An adult marks while a child reads. The clock of these windows is the test's own: a child reads for as
 * long as the journey says, and nobody waits for it.
 */

const WORD_PARTS = ['Words done', 'Practice done — start', 'Made-up words done'];

/** From the child's row to the first words on the screen. */
export async function startPlacement(page: Page, child: string): Promise<void> {
  await goTo(page, 'Students');
  await choose(page, child, 'Placement');
  await childSaysYes(page, child);
}

/** The same up to its result, for a child who reads so far. */
export async function place(
  page: Page,
  child: string,
  read: (page: Page) => Promise<void>,
): Promise<void> {
  await startPlacement(page, child);
  await read(page);
  await showResult(page);
}

export async function startBigAssessment(page: Page, child: string): Promise<void> {
  await pickChild(page, 'Big assessment', child);
  await pressLink(page, 'Start big assessment');
  await childSaysYes(page, child);
  await press(page, 'The child is ready');
}

export async function startPaperSheet(page: Page, child: string): Promise<void> {
  await pickChild(page, 'Placement', child);
  await page.getByTestId('placement-picked').getByText('Enter from a paper sheet').click();
  await page.getByText('Form A', { exact: true }).click();
  await press(page, 'Start entering');
}

async function pickChild(page: Page, tab: string, child: string): Promise<void> {
  await goTo(page, 'Assessment', tab);
  await press(page, child);
}

export async function childSaysYes(page: Page, child: string): Promise<void> {
  await page.getByText(`${child} said yes to start`).click();
  await press(page, 'Start');
}

/** Marks items of the grid as wrong, counted from 0. */
export async function markWrong(page: Page, ...items: number[]): Promise<void> {
  for (const item of items) await page.locator(`[data-index="${item}"]`).click();
}

export async function finishParagraph(page: Page, how: string): Promise<void> {
  await page.getByText(how).click();
  await press(page, 'Paragraph done');
}

/** A placement that ends at L1, once the child has said yes. */
export async function readOnlyLetters(page: Page): Promise<void> {
  await finishParagraph(page, 'Halting (word by word)');
  await markWrong(page, 0, 1);
  for (const done of [...WORD_PARTS, 'Letter sounds done']) await press(page, done);
}

/** The same for L2. */
export async function readWords(page: Page): Promise<void> {
  await finishParagraph(page, 'Halting (word by word)');
  for (const done of WORD_PARTS) await press(page, done);
}

export async function readFor(page: Page, seconds: number, stop: string): Promise<void> {
  await press(page, 'Start timer');
  await page.getByRole('button', { name: stop }).waitFor();
  await page.clock.fastForward(seconds * 1000);
  await press(page, stop);
}

/** It waits until the child no longer looks on. */
export const showResult = (page: Page) => press(page, 'Show the result');

export async function answerAll(page: Page): Promise<void> {
  for (let question = 1; question <= 5; question++) {
    await page.getByText(`Question ${question} of 5`).waitFor();
    await press(page, '✓ Right');
    await press(page, 'English');
    await press(page, question < 5 ? 'Next question' : 'Questions done');
  }
}

/** The check before a move up, from its dialog to the result; the items count from 0. */
async function readMadeUpWords(page: Page, last: number, ...wrong: number[]): Promise<void> {
  await pressLink(page, 'Run 30-second made-up word check');
  await press(page, 'Start timer');
  await markWrong(page, ...wrong);
  await page.clock.fastForward(30_000);
  await page.getByText('Time!').waitFor();
  await markWrong(page, last);
  await press(page, 'Done with this part');
  await press(page, 'Finish skill check');
  await showResult(page);
}

/** A child of Fundamental 1 reads made-up words, and the lead teacher decides in the review. */
export async function moveUp(page: Page, child: string): Promise<void> {
  await goTo(page, 'Students');
  await rowOf(page, child).getByRole('button', { name: 'Ready → F2?' }).click();
  await readMadeUpWords(page, 9, 2);
  await pressLink(page, 'Open Students to approve →');
  await press(page, 'Send to the lead teacher');
  await page.getByRole('link', { name: 'Approve in session review' }).press('Enter');
  await press(page, 'Approve');
  await page.getByLabel('Why is this child ready now?').fill('She reads words she never saw.');
  await page
    .getByRole('form', { name: `Approve ${child}` })
    .getByText('Approve')
    .press('Enter');
  await page.getByTestId('promo-decision').getByText('moves to Fundamental 2').waitFor();
}
