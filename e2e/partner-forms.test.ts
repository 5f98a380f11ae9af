/*
 * Drives one clinic form in a real browser, from creation through the idle lock to its printed
 * sheets. The choice items and section titles come from the layout module the test imports, so
 * what is filled in and what is looked for on paper share one source. The child's id, read from
 * the address, opens the form and later leads back to the comparison.
 */
import { expect, test } from 'vitest';
import { VRNH_ITEMS, VRNH_SECTIONS, vrnhItemLabel } from '../src/rules/records/vrnh/form-layout.ts';
import { openPage, press, pressLink, startClub, typePin } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { addChild } from './support/children.ts';
import { host } from './support/own-host.ts';
import { printOut } from './support/paper.ts';

const OBSERVATION = 'Mixes up b and d, and adds a vowel to most sounds. '.repeat(8).trim();

test('a form outlasts the idle lock, is finished, and prints on A4 alone and side by side', async () => {
  const laptop = await newDevice();
  // The clock has to be replaced before the app loads, or its idle timer would run on real time
  // and the jump of eleven minutes below would not reach it.
  await laptop.clock.install();
  const page = await startClub(laptop, host.address);
  await addChild(page, 'Ọnyedịkachukwu Okafor');
  // The app keeps its route behind the #, where `searchParams` of a URL would not find the id.
  const child = new URLSearchParams(page.url().split('?')[1]).get('id');
  await openPage(page, `/vrnh?student=${child}`);
  await page.getByText('Initial assessment due').waitFor();
  await press(page, 'Create form');
  for (const { no } of VRNH_ITEMS.filter(({ kind }) => kind === 'choice')) {
    await page.locator(`input[name=item-${no}]`).nth(1).check();
  }
  await page.locator('#obs-2').fill(OBSERVATION);

  await page.clock.fastForward('11:00');
  await typePin(page);
  expect(await page.locator('#obs-2').inputValue()).toBe(OBSERVATION);
  await press(page, 'Finish form');
  await page.getByText('Form finished.').waitFor();
  await page.getByRole('link', { name: 'Print', exact: true }).press('Enter');

  const form = await printOut(page);
  expect(form.cut).toEqual([]);
  expect(form.sheets.map(({ paper }) => paper)).toEqual(Array(3).fill('A4 portrait'));
  expect(form.sheets[0]!.text).toMatch(/^VARNHOLT/);
  expect(form.sheets[0]!.text).toContain(OBSERVATION);
  // Gives undefined when no sheet holds the text, and the expectation then fails.
  const sheetWith = (text: string) => form.sheets.find(sheet => sheet.text.includes(text))?.text;
  for (const { title, items } of VRNH_SECTIONS) {
    expect(sheetWith(title)).toContain(vrnhItemLabel(items[0]!));
  }
  for (const item of VRNH_ITEMS.filter(({ kind }) => kind === 'choice')) {
    // Label and options must follow each other on one sheet, so an item split by a page break
    // fails.
    expect(sheetWith(vrnhItemLabel(item))).toContain(
      [vrnhItemLabel(item), ...item.options].join(' '),
    );
  }

  await openPage(page, `/vrnh?student=${child}`);
  await pressLink(page, 'Compare time points side by side');
  await page.getByTestId('vrnh-compare').waitFor();
  const comparison = await printOut(page);
  expect(comparison.cut).toEqual([]);
  expect(comparison.sheets.map(({ paper }) => paper)).toEqual(Array(2).fill('A4 landscape'));
  expect(comparison.sheets[0]!.text).toMatch(/^VRNH Reading Clinic/);
  for (const { text } of comparison.sheets) expect(text).toContain('3-month not done');
  expect(comparison.sheets[1]!.text).toMatch(/24\. Additional comments$/);
});
