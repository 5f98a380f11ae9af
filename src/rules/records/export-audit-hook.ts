import type { Seat, StaffRole } from '../model/club-constants.ts';
import type { DateRange } from './date-range.ts';

/** The event that a screen reports before it saves CSV files. */
export interface CsvExportEvent {
  kind: 'CSV_EXPORT';
  at: string;
  by_seat: Seat | null;
  by_roles: readonly StaffRole[];
  include_names: boolean;
  range: DateRange;
  files: readonly { name: string; rows: number }[];
}

export type ExportAuditHook = (event: CsvExportEvent) => Promise<void>;

let hook: ExportAuditHook | null = null;

export function setExportAuditHook(next: ExportAuditHook): void {
  hook = next;
}

/** Screens wait for this before the files leave the device, so that no export goes unrecorded. */
export function exportAuditHook(): ExportAuditHook | null {
  return hook;
}
