import type { CsvCell } from '../base/csv-text.ts';
import type { CsvFile } from '../rules/records/csv/csv-file.ts';

/** The rows of a file with each cell under the name of its column. */
export function rowsByColumn({ header, rows }: CsvFile): Record<string, CsvCell>[] {
  return rows.map(row => Object.fromEntries(header.map((column, i) => [column, row[i]])));
}
