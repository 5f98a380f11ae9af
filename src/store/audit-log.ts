/*
 * Turns entries of the activity log into what a person reads: a list narrowed to one action, a
 * line of details, and a CSV text. It works on entries already decrypted and changes none of them.
 */
import { csvText } from '../base/csv-text.ts';
import { isSeat, seatLabel, seatLabelOrNull } from '../rules/model/seats.ts';
import type { AuditAction } from './audit-actions.ts';
import { type AuditDetails, type AuditEntry, newestFirst } from './audit-entries.ts';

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
  // Only a detail named seat is put as a label: T2 becomes A2 there, while the same text under
  // another name stays T2.
  return name === 'seat' && isSeat(value) ? seatLabel(value) : String(value);
}

export function auditLogCsv(entries: readonly AuditEntry[]): string {
  // Sorted here, so callers may pass entries in any order.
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
