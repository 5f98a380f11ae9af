import type { Page } from 'playwright-core';
import type { SavedFile } from './transfer.ts';

/** For files in which no cell holds a comma or a line break. */
export const rowsOf = ({ text }: SavedFile): string[][] =>
  text
    .trim()
    .split(/\r?\n/)
    .map(line => line.split(','));

/** The cells of a table on the screen, without its head. */
export async function rowsShown(page: Page, table: string): Promise<string[][]> {
  const rows = page.getByRole('region', { name: table }).locator('tbody tr, tfoot tr');
  await rows.first().waitFor();
  return (await rows.allInnerTexts()).map(row => row.split('\t'));
}

/** The cells under these heads, row by row. */
export function columnsOf(file: SavedFile, heads: string[]): (string | undefined)[][] {
  const [header = [], ...rows] = rowsOf(file);
  return rows.map(row => heads.map(head => row[header.indexOf(head)]));
}
