/** The one writer of spreadsheet files. */

export type CsvCell = string | number | boolean | null | undefined;

export const CSV_MIME = 'text/csv;charset=utf-8';

const BYTE_ORDER_MARK = '\uFEFF';
const LINE_END = '\r\n';

/** A whole file: byte-order mark, header line and one line a row. */
export function csvText(header: readonly CsvCell[], rows: readonly (readonly CsvCell[])[]): string {
  const lines = [header, ...rows].map(cells => cells.map(csvCell).join(',') + LINE_END);
  return BYTE_ORDER_MARK + lines.join('');
}

export function csvCell(cell: CsvCell): string {
  if (cell === null || cell === undefined) return '';
  if (typeof cell === 'boolean') return cell ? 'TRUE' : 'FALSE';
  if (typeof cell === 'number') return numberCell(cell);
  return textCell(cell);
}

function numberCell(value: number): string {
  if (!Number.isFinite(value)) return '';
  return String(Number.isInteger(value) ? value : Math.round(value * 1000) / 1000);
}

function textCell(value: string): string {
  const text = value.normalize('NFC');
  // A spreadsheet would run a cell that begins like a formula; the apostrophe keeps it text.
  const safe = /^[=+\-@\t\r]/.test(text) ? `'${text}` : text;
  return /[",\r\n]|^\s|\s$/.test(safe) ? `"${safe.replaceAll('"', '""')}"` : safe;
}
