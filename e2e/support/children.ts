/*
 * Works the screens for children and classes through their visible labels, as an adult would. A
 * child must be added before a class can tick it. The steps that save end by waiting for the
 * page's confirmation, so a caller may go on at once.
 */
import type { Page } from 'playwright-core';
import { goTo, press } from './adult.ts';

export async function addChild(page: Page, name: string): Promise<void> {
  await goTo(page, 'Students');
  await page.getByRole('link', { name: '+ Add child' }).click();
  await fillInChild(page, name);
}

/** On the form for a new child. */
export async function fillInChild(page: Page, name: string): Promise<void> {
  // Exact, since a label is otherwise found by any part of its text.
  await page.getByLabel('Name', { exact: true }).fill(name);
  await page.getByLabel('Age').fill('7');
  await page.getByRole('checkbox').check();
  await page.getByLabel('Consent form number').fill('F-1');
  await page.getByLabel('Date on the consent form').fill('2026-01-05');
  await press(page, 'Add child');
  await page.getByText('Child added.').waitFor();
}

/**
 * Matches any part of the row's text, in either case: with both Ann and Anna listed, Ann finds two
 * rows, and a click on the result fails.
 */
export const rowOf = (page: Page, name: string) =>
  page.getByTestId('roster-row').filter({ hasText: name });

/** Chooses from the menu of a child's row; the list of children is open. */
export async function choose(page: Page, name: string, action: string): Promise<void> {
  await page.getByRole('button', { name: `More for ${name}` }).click();
  await page.getByRole('menuitem', { name: action }).click();
}

export async function makeClass(page: Page, name: string, children: string[]): Promise<void> {
  await goTo(page, 'Classes', 'Edit classes');
  await press(page, 'New class');
  await page.getByLabel('Class name').fill(name);
  for (const child of children) await page.getByRole('checkbox', { name: child }).check();
  await press(page, 'Save class');
  await page.getByText(`${name} is saved.`).waitFor();
}
