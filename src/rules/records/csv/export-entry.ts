import type { Seat, StaffRole } from '../../model/club-constants.ts';
import type { CsvExportEvent } from '../export-audit-hook.ts';
import type { CsvFile, CsvOptions } from './csv-file.ts';

/** The adult who makes the files. */
export interface Exporter {
  readonly seat: Seat | null;
  readonly roles: readonly StaffRole[];
}

/** What the activity log keeps of files that leave the device. */
export function csvExportEntry(
  files: readonly CsvFile[],
  { include_names, range }: CsvOptions,
  by: Exporter,
  at: string,
): CsvExportEvent {
  return {
    kind: 'CSV_EXPORT',
    at,
    by_seat: by.seat,
    by_roles: [...by.roles],
    include_names,
    range: { ...range },
    files: files.map(({ name, rows }) => ({ name, rows: rows.length })),
  };
}
