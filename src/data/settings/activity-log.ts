/*
 * Passes on the store's audit log; the order is the store's own.
 */
import type { AuditEntry } from '../../store/audit-entries.ts';
import { getStore } from '../../store/store.ts';

/** The newest first. */
export function loadActivityLog(): Promise<AuditEntry[]> {
  return getStore().auditLog();
}
