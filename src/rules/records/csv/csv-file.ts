import { type CsvCell, csvText } from '../../../base/csv-text.ts';
import type { RoundWeeks } from '../../assessment/big/assessment-windows.ts';
import type { DateRange } from '../date-range.ts';

/** A spreadsheet file before it becomes text. */
export interface CsvFile<Name extends string = string> {
  readonly name: Name;
  readonly header: readonly string[];
  /** One list of cells a row, in the order of the header. */
  readonly rows: readonly (readonly CsvCell[])[];
}

/** Where a text names the weeks of the big assessments, they are the club's own. */
export type ColumnText = string | ((weeks: RoundWeeks) => string);

export function columnText(text: ColumnText, weeks: RoundWeeks): string {
  return typeof text === 'string' ? text : text(weeks);
}

/** A column as the list of columns explains it. */
export interface CsvColumn {
  readonly column: string;
  readonly meaning: ColumnText;
  /** Left out unless the adult asked for the children's names. */
  readonly names_only?: true;
}

/** Name, meaning and cell stand together, so that header, rows and dictionary can't drift apart. */
export interface ColumnOf<Row> extends CsvColumn {
  readonly cell: (row: Row) => CsvCell;
}

export interface CsvOptions {
  readonly range: DateRange;
  readonly include_names: boolean;
}

export function column<Row>(
  name: string,
  cell: (row: Row) => CsvCell,
  meaning: ColumnText,
): ColumnOf<Row> {
  return { column: name, meaning, cell };
}

export function csvFileOf<Name extends string, Row>(
  name: Name,
  columns: readonly ColumnOf<Row>[],
  rows: readonly Row[],
  { include_names }: Pick<CsvOptions, 'include_names'>,
): CsvFile<Name> {
  const written = columns.filter(({ names_only }) => include_names || !names_only);
  return {
    name,
    header: written.map(({ column }) => column),
    rows: rows.map(row => written.map(({ cell }) => cell(row) ?? null)),
  };
}

export function csvFileText({ header, rows }: CsvFile): string {
  return csvText(header, rows);
}

/** Tags or flags in one cell. */
export function listCell(items: readonly string[] | null | undefined): string | null {
  return items?.length ? items.join(';') : null;
}

export function toOneDecimal(value: number): number {
  return Math.round(value * 10) / 10;
}
