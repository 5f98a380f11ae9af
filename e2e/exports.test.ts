/*
 * Takes a club in its 70th week through its paper and file output: a child's records, the summary
 * report and a CSV file with names. Each print is checked for its sheets and texts. The audit log
 * must then list the CSV export, and a small viewport shows whether a link into the export page
 * scrolls to its panel.
 */
import { expect, test } from 'vitest';
import { goTo, openPage, press, pressLink, startClub, typePin } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { addChild } from './support/children.ts';
import { host } from './support/own-host.ts';
import { printOut } from './support/paper.ts';
import { saveFile } from './support/transfer.ts';

/**
 * Letters with dots below show whether the name comes through the file unharmed.
 */
const NAME = 'Ọnyedịkachukwu Okafor';

test('a lead prints a child’s records and the report, and saves a spreadsheet with names', async () => {
  const laptop = await newDevice();
  // 69 × 7 = 483 days puts the club in week 70, the last row awaited below, and makes the report
  // long enough for two sheets.
  const page = await startClub(laptop, host.address, 69 * 7);
  await addChild(page, NAME);
  await openPage(page, `/student/records?${page.url().split('?')[1]}`);
  const records = await printOut(page);
  expect(records.cut).toEqual([]);
  expect(records.sheets).toEqual([
    { paper: 'A4 portrait', text: expect.stringMatching(/^Records for .* Added \d+ \w+ \d+$/) },
  ]);

  await goTo(page, 'Data', 'Export');
  await pressLink(page, 'Open the summary report');
  await page.getByRole('rowheader', { name: '70', exact: true }).waitFor();
  const report = await printOut(page);
  const texts = report.sheets.map(({ text }) => text);
  expect(report.cut).toEqual([]);
  expect(report.sheets.map(({ paper }) => paper)).toEqual(['A4 portrait', 'A4 portrait']);
  expect(texts[0]).toMatch(/^Summary report Saturday readers · /);
  expect(texts[1]).toMatch(/^Week Starts .* Made on \d+ \w+ \d+\.$/);
  // The total stands only on the second sheet, so the table must run on across the page break.
  expect(texts.map(text => text.includes('Total'))).toEqual([false, true]);

  await goTo(page, 'Data', 'Export');
  await pressLink(page, 'Make spreadsheet files');
  await page.getByRole('checkbox', { name: /^Include children's names/ }).check();
  await press(page, 'Make the files');
  await typePin(page);
  const students = await saveFile(page, 'Save students.csv');
  // The file opens with a byte order mark, by which spreadsheet programs recognise UTF-8.
  expect(students.text).toMatch(/^\uFEFFlearner_code,display_name,/);
  expect(students.text).toContain(`,${NAME},7,ACTIVE,`);

  await openPage(page, '/settings/audit');
  await page.getByTestId('audit-entry').filter({ hasText: 'Made CSV files' }).waitFor();

  await page.setViewportSize({ width: 360, height: 640 });
  await openPage(page, '/export/csv?by=cohort');
  // The top is measured from the viewport and polled, as scrolling may still be under way.
  const panelTop = async () => (await page.getByTestId('csv-by-cohort').boundingBox())!.y;
  await expect.poll(panelTop).toBeLessThan(150);
});
