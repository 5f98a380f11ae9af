import type { SavedFile } from './transfer.ts';

/** For files in which no cell holds a comma or a line break. */
export const rowsOf = ({ text }: SavedFile): string[][] =>
  text
    .trim()
    .split(/\r?\n/)
    .map(line => line.split(','));

/** The cells under these heads, row by row. */
export function columnsOf(file: SavedFile, heads: string[]): (string | undefined)[][] {
  const [header = [], ...rows] = rowsOf(file);
  return rows.map(row => heads.map(head => row[header.indexOf(head)]));
}
