import { CSV_MIME } from '../../base/csv-text.ts';
import { type CsvFile, csvFileText } from '../../rules/records/csv/csv-file.ts';
import { type CsvExportEvent, exportAuditHook } from '../../rules/records/export-audit-hook.ts';

/** A spreadsheet that is ready to be saved or shared. */
export interface MadeFile<Table extends CsvFile = CsvFile> {
  table: Table;
  file: File;
}

/** The one way from tables to files: the activity log knows of them before the caller has them. */
export async function handOut<Table extends CsvFile>(
  tables: readonly Table[],
  event: CsvExportEvent,
): Promise<MadeFile<Table>[]> {
  const made = tables.map(table => ({
    table,
    file: new File([csvFileText(table)], table.name, { type: CSV_MIME }),
  }));
  await exportAuditHook()?.(event);
  return made;
}
