import { csvText } from '../base/csv-text.ts';
import { isSeat, seatLabel, seatLabelOrNull } from '../rules/model/seats.ts';
import { type CsvExportEvent, setExportAuditHook } from '../rules/records/export-audit-hook.ts';
import type { AuditAction } from './audit-actions.ts';
import {
  type AuditDetails,
  type AuditEntry,
  type AuditInput,
  newestFirst,
} from './audit-entries.ts';
import { getStore } from './store.ts';

export function filterAuditByAction(
  entries: readonly AuditEntry[],
  action: AuditAction | null,
): AuditEntry[] {
  return entries.filter(entry => action === null || entry.action === action);
}

/** "records written: 12 · shared: yes" */
export function auditDetailsText(details: AuditDetails): string {
  return Object.entries(details)
    .map(([name, value]) => `${name.replaceAll('_', ' ')}: ${valueText(name, value)}`)
    .join(' · ');
}

function valueText(name: string, value: AuditDetails[string]): string {
  if (value === null) return '—';
  if (typeof value === 'boolean') return value ? 'yes' : 'no';
  return name === 'seat' && isSeat(value) ? seatLabel(value) : String(value);
}

export function auditLogCsv(entries: readonly AuditEntry[]): string {
  return csvText(
    ['at', 'seat', 'roles', 'action', 'target_id', 'details'],
    newestFirst(entries).map(({ at, seat, roles, action, target_id, details }) => [
      at,
      seatLabelOrNull(seat),
      roles.join(';'),
      action,
      target_id,
      JSON.stringify(details),
    ]),
  );
}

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
