/*
 * Asks for a placement from the Log tab and finds a child's entry in the queue by its status.
 */
import type { Page } from 'playwright-core';
import { openPage } from './adult.ts';

export const openNotesTab = (page: Page, name: 'Log' | 'Queue' | 'Sync') =>
  page.getByTestId('teacher-tab').filter({ hasText: name }).click();

/** Asks for a placement on the Log tab. */
export async function askForCheck(page: Page, children: string[], when: string): Promise<void> {
  // Order matters: the children are picked first, then the three choices that apply to them, each
  // press waiting for an enabled button.
  for (const name of [...children, 'Suspected gap', 'Trigger placement', when]) {
    await page.getByRole('button', { name, disabled: false }).click();
  }
  await page.getByTestId('picked-count').waitFor({ state: 'detached' });
}

/**
 * Both texts must stand in the same entry, so a child listed under another status does not match.
 */
export const queueRowOf = (page: Page, child: string, status: string) =>
  page.getByTestId('queue-item').filter({ hasText: child }).filter({ hasText: status });

export async function hasCheckWaiting(page: Page, child: string): Promise<void> {
  await openPage(page, '/teacher/queue');
  await queueRowOf(page, child, 'Waiting').waitFor();
}
