import { compareCodeUnits } from '../../../base/compare.ts';
import { localDate } from '../../../base/dates.ts';
import { twoDigits } from '../../../base/figure-text.ts';
import type { BundleOrigin } from '../bundle/bundle-envelope.ts';

export const BACKUPS_KEPT = 10;

const FOLDER_NAME = /^quorvel-backup-(\d{4}-\d{2}-\d{2}-\d{4})(?:-(\d+))?\.qvbak$/;
const CLOUD_NAME = /^\d{8}-\d{6}(?:-\d+)?\.qvb$/;

/** `quorvel-backup-2026-03-07-1405.qvbak`, by the clock on the wall. */
export function backupFileName(now: Date): string {
  return `quorvel-backup-${localDate(now)}-${clockDigits(now).slice(0, 4)}.qvbak`;
}

export function isBackupFileName(name: string): boolean {
  return FOLDER_NAME.test(name);
}

/** `20260307-140509.qvb`, by the clock on the wall. */
export function cloudBackupName(now: Date, taken: readonly string[]): string {
  return uniqueBackupName(`${localDate(now).replaceAll('-', '')}-${clockDigits(now)}.qvb`, taken);
}

/** Such a name is safe in the path of a request and as the name of a download. */
export function isCloudBackupName(name: string): boolean {
  return CLOUD_NAME.test(name);
}

/** The name itself, or the first free one with "-2", "-3", … before its ending. */
export function uniqueBackupName(name: string, names: readonly string[]): string {
  let free = name;
  for (let n = 2; names.includes(free); n += 1) free = name.replace(/\.\w+$/, `-${n}$&`);
  return free;
}

export interface FoundBackup {
  readonly name: string;
  /** Null for a file that doesn't say. */
  readonly origin: BundleOrigin | null;
}

/**
 * The backups whose place a device may take. A laptop in place of a lost one may begin with a new club, or
 * with nothing but the list of children, and go on with the same stick. So another club's backups all
 * stay, and of each other device the newest.
 */
export function replaceableBackups(
  found: readonly FoundBackup[],
  own: BundleOrigin | null,
): string[] {
  const newest = new Map<string, string>();
  for (const { name, origin } of found) {
    if (!origin || origin.device === own?.device) continue;
    const held = newest.get(origin.device);
    if (!held || sortKey(name) > sortKey(held)) newest.set(origin.device, name);
  }
  const kept = new Set(newest.values());
  return found
    .filter(({ name, origin }) => !kept.has(name) && (!origin || origin.club === own?.club))
    .map(({ name }) => name);
}

/** The backups in a folder that are not among the newest; other names are never listed. */
export function backupsToDelete(names: readonly string[], keep = BACKUPS_KEPT): string[] {
  return names
    .filter(isBackupFileName)
    .sort((a, b) => compareCodeUnits(sortKey(b), sortKey(a)))
    .slice(keep);
}

function sortKey(name: string): string {
  const [, minute, suffix = '1'] = FOLDER_NAME.exec(name)!;
  return `${minute}-${suffix.padStart(6, '0')}`;
}

function clockDigits(time: Date): string {
  return [time.getHours(), time.getMinutes(), time.getSeconds()].map(twoDigits).join('');
}
