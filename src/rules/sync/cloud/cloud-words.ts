/*
 * Words the outcome of a cloud backup and of merging other devices' backups as short English
 * sentences.
 */
import { countText } from '../../../base/figure-text.ts';

export const OFFLINE_TEXT = 'This device is offline. Connect to the internet, then try again.';

export function kbText(bytes: number): string {
  // Rounds up and stays at 1 or more: 1025 bytes give 2 KB, and 0 bytes give 1 KB.
  return `${Math.max(1, Math.ceil(bytes / 1024))} KB`;
}

export function backedUpText(size: number, resumedFrom: number): string {
  const done = `✓ Backed up (${kbText(size)}).`;
  // Zero stands for an upload that did not continue an earlier one.
  if (resumedFrom === 0) return done;
  return `${done} Continued from ${kbText(resumedFrom)}, where it stopped last time.`;
}

/** What came of going through the other devices' backups. */
export interface CloudTally {
  readonly merged: number;
  readonly written: number;
  readonly skipped: number;
}

export function tallyText({ merged, written, skipped }: CloudTally): string {
  const passed = skipped > 0 ? `; ${skipped} skipped` : '';
  return `${countText(merged, 'backup')} merged, ${countText(written, 'record')} saved${passed}.`;
}
