import { type CsvExportEvent, setExportAuditHook } from '../rules/records/export-audit-hook.ts';
import type { AuditInput } from './audit-entries.ts';
import { getStore } from './store.ts';

/* Apart from the log's other texts, which the script before the lock screen does without. */

/** The entry for CSV files that leave the device. */
export function exportAuditEntry(event: CsvExportEvent): AuditInput {
  const rows = event.files.map(file => [`rows_${file.name.replace(/\.csv$/, '')}`, file.rows]);
  return {
    at: event.at,
    seat: event.by_seat,
    roles: [...event.by_roles],
    action: 'EXPORT_CSV',
    target_id: null,
    details: {
      include_names: event.include_names,
      from: event.range.from,
      to: event.range.to,
      ...Object.fromEntries(rows),
    },
  };
}

/** Called once at the start: from then on every CSV export is logged. */
export function installExportAuditHook(): void {
  setExportAuditHook(async event => {
    try {
      await getStore().audit(exportAuditEntry(event));
    } catch (error) {
      console.error('Could not write to the activity log', error);
    }
  });
}
