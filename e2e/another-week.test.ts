/*
 * Starts a placement on one Saturday, ends that session, and finishes the reading a week later.
 * The result must then carry the later day in the assessment list, in both weeks of the session
 * page and in the exported file. The steps build on one another on a single page, and the club's
 * clock moves between them.
 */
import { expect, test } from 'vitest';
import { goTo, press, pressLink } from './support/adult.ts';
import { addChild, makeClass } from './support/children.ts';
import { endSession, openClubDay } from './support/club-day.ts';
import { markWrong, readOnlyLetters, showResult, startPlacement } from './support/reading.ts';
import { startClubAt, weeksLater } from './support/saturdays.ts';
import { columnsOf } from './support/spreadsheet.ts';
import { saveFile } from './support/transfer.ts';

test('a child who reads on a week later has the result of that day, everywhere', async () => {
  const page = await startClubAt();
  await addChild(page, 'Ada');
  await makeClass(page, 'Sunrise', ['Ada']);
  await openClubDay(page, 1);
  await startPlacement(page, 'Ada');
  await markWrong(page, 3);
  // The wrong answer must be stored before the session ends, or there might be nothing to resume.
  await page.getByTestId('save-state').getByText('Saved', { exact: true }).waitFor();
  await endSession(page);

  await weeksLater(page, 1);
  await openClubDay(page, 1);
  await goTo(page, 'Assessment');
  await pressLink(page, 'Resume: Ada');
  await page.getByText('open since 9 Jan 2027').waitFor();
  await readOnlyLetters(page);
  await showResult(page);
  await page.getByTestId('result-level').getByText('L1').waitFor();
  await pressLink(page, 'Back to To assess');
  await page.getByRole('article', { name: 'Ada' }).getByText('✓ Done').waitFor();

  await goTo(page, 'Teach', 'Session review');
  await page.getByText('1 of 1 here · 1 check').waitFor();
  await page.getByText('Placement L1').waitFor();
  await press(page, 'Previous week');
  await page.getByTestId('review-session').getByRole('button', { name: /9 Jan/ }).click();
  // An exact match, because the text of the later week, with its "1 check", would also contain
  // these words. The first week must count no check.
  await page.getByText('1 of 1 here', { exact: true }).waitFor();

  await goTo(page, 'Data', 'Export');
  await pressLink(page, 'Make spreadsheet files');
  await press(page, 'Make the files');
  const assessments = await saveFile(page, 'Save assessments.csv');
  const [row] = columnsOf(assessments, ['assessed_on', 'week_number', 'level']);
  // Begun on 9 January and finished seven days later, so the row has 16 January and week 2.
  expect(row).toEqual(['2027-01-16', '2', 'L1']);
});
