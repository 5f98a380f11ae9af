import { compareCodeUnits } from '../../../base/compare.ts';
import { localDate } from '../../../base/dates.ts';
import { twoDigits } from '../../../base/figure-text.ts';

const BACKUPS_KEPT = 10;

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

/** The backups in a folder that are not among the newest; other names are never listed. */
export function backupsToDelete(names: readonly string[], keep = BACKUPS_KEPT): string[] {
  return names
    .filter(isBackupFileName)
    .sort((a, b) => compareCodeUnits(sortKey(b), sortKey(a)))
    .slice(keep);
}

/**
 * Those that a new backup takes the place of. A clock that ran ahead, or has lost its time, leaves names
 * that are later than now: they fill at most half the places once there are backups enough from since.
 */
export function replacedBackups(earlier: readonly string[], written: string): string[] {
  const isLater = (name: string) => sortKey(name) > sortKey(written);
  const later = earlier.filter(isLater);
  const others = [written, ...earlier.filter(name => !isLater(name))];
  const laterKept = Math.max(BACKUPS_KEPT / 2, BACKUPS_KEPT - others.length);
  const othersKept = BACKUPS_KEPT - Math.min(later.length, laterKept);
  return [...backupsToDelete(later, laterKept), ...backupsToDelete(others, othersKept)];
}

function sortKey(name: string): string {
  const [, minute, suffix = '1'] = FOLDER_NAME.exec(name)!;
  return `${minute}-${suffix.padStart(6, '0')}`;
}

function clockDigits(time: Date): string {
  return [time.getHours(), time.getMinutes(), time.getSeconds()].map(twoDigits).join('');
}
