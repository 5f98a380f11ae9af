import { hasLostTime, localDate } from '../../../base/dates.ts';
import { dayBySessions } from '../../../rules/club/sessions/session-days.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { type BackupTrigger, isTimeToRetry } from '../../../rules/sync/backup/backup-trigger.ts';
import {
  backupErrorReason,
  shouldRunBackup,
  withBackupError,
  withBackupOk,
} from '../../../rules/sync/backup/folder-status.ts';
import { LockedError } from '../../../store/errors.ts';
import { withNamedLock } from '../../../store/named-lock.ts';
import { getStore } from '../../../store/store.ts';
import { loadClub } from '../../load-club.ts';
import { BACKUP_EVENT } from '../backup-events.ts';
import { sealClub } from '../seal-club.ts';
import { type BackupFolderRecord, getBackupFolder, saveBackupFolder } from './backup-folder.ts';
import { folderPermission, lookAt } from './folder-access.ts';
import { writeBackup } from './write-backup.ts';

export type BackupRunResult =
  | { readonly kind: 'skipped' }
  | { readonly kind: 'ok'; readonly file: string }
  | { readonly kind: 'failed'; readonly row: BackupFolderRecord; readonly cause: unknown };

/** Writes the club into the chosen folder when a backup is due, and notes how that went. */
export async function runBackup(
  club: Cohort | null,
  trigger: BackupTrigger,
  now = new Date(),
): Promise<BackupRunResult> {
  const today = localDate(now);
  const record = await getBackupFolder();
  if (!club || !record) return { kind: 'skipped' };
  // Before the wait for other runs: the browser lets us ask only right after the press.
  if (trigger === 'MANUAL') await folderPermission(record.handle, true).catch(() => undefined);
  // Two runs in one minute would pick the same name, and one that fails would remove the other's file.
  return withNamedLock('quorvel:backup-folder', async () => {
    // Only now: two windows that were unlocked together both find the daily backup due.
    const stored = await getBackupFolder();
    const changes = await getStore().changeCount();
    if (!stored) return { kind: 'skipped' };
    const isCatchUp = trigger === 'CATCH_UP';
    const isDue =
      shouldRunBackup(stored, trigger, today, changes) ||
      (isCatchUp && (await isAnotherStick(stored, now)));
    if (!isDue) return { kind: 'skipped' };
    if (isCatchUp && !(await mayWorkNow(stored, now))) return { kind: 'skipped' };
    // The first of a day is that day's backup, and stays.
    const last_is_catch_up = isCatchUp && stored.last_ok_day === today;
    const noted = { last_ok_changes: changes, last_is_catch_up };
    const result = await backUpInto(stored, club, now, noted);
    if (result.kind === 'skipped') return result;
    window.dispatchEvent(new Event(BACKUP_EVENT));
    return result;
  });
}

/**
 * No browser tells that a stick was plugged in, so the folder is looked at again and again: a look costs
 * nothing. Where it fails in another way than before, the run notes that, for the advice is another.
 */
async function mayWorkNow({ error, handle }: BackupFolderRecord, now: Date): Promise<boolean> {
  if (!error) return true;
  const reason = await lookAt(handle).then(
    () => null,
    cause => backupErrorReason(cause instanceof Error ? cause.name : null),
  );
  return reason === null
    ? !error.in_reach || isTimeToRetry(error, now)
    : error.in_reach || reason !== error.reason;
}

/** Whoever keeps two sticks plugs the other one into the same place, and it has an older club or nothing. */
async function isAnotherStick(
  { handle, last_ok_at, last_file }: BackupFolderRecord,
  now: Date,
): Promise<boolean> {
  // With a pause, as something else may take the files away.
  if (!last_ok_at || !last_file || !isTimeToRetry({ at: last_ok_at }, now)) return false;
  try {
    await lookAt(handle);
  } catch {
    return false;
  }
  return handle.getFileHandle(last_file).then(
    () => false,
    error => error.name === 'NotFoundError',
  );
}

async function backUpInto(
  folder: BackupFolderRecord,
  club: Cohort,
  now: Date,
  noted: Pick<BackupFolderRecord, 'last_ok_changes' | 'last_is_catch_up'>,
): Promise<BackupRunResult> {
  const at = now.toISOString();
  let isInReach = false;
  try {
    await lookAt(folder.handle);
    isInReach = true;
    // Work of one afternoon must not push out the backups of earlier weeks.
    const outdated = folder.last_is_catch_up ? folder.last_file : null;
    const named = hasLostTime(at) ? await timeWithoutClock(club, now, folder.last_file) : now;
    const content = await sealClub(club);
    const file = await writeBackup(folder.handle, content, named, outdated);
    // With full storage the laptop can't note it, and yet the stick has the file.
    await noteOutcome(folder, row => ({
      ...withBackupOk(row, at, localDate(now), file),
      ...noted,
    })).catch(error => {
      console.error('Could not note the backup', error);
    });
    return { kind: 'ok', file };
  } catch (cause) {
    // An adult locked the laptop meanwhile. The folder is not at fault, and the next unlock catches up.
    if (cause instanceof LockedError) return { kind: 'skipped' };
    const reason = backupErrorReason(cause instanceof Error ? cause.name : null);
    const row = await noteOutcome(folder, row => withBackupError(row, at, reason, isInReach));
    return { kind: 'failed', row, cause };
  }
}

/**
 * Whoever restores the club looks for the newest name, and a clock that has lost its time would give the oldest. So it comes
 * after the last backup, and before those of the same club day once somebody has set the clock.
 */
async function timeWithoutClock({ cohort_id }: Cohort, now: Date, last: string | null) {
  const { classSessions } = await loadClub(cohort_id, ['classSessions']);
  const clubDay = new Date(`${dayBySessions(classSessions, localDate(now))}T00:00`);
  const [, day, hour, minute] = /-(\d{4}-\d\d-\d\d)-(\d\d)(\d\d)/.exec(last ?? '') ?? [];
  const afterLast = new Date(`${day}T${hour}:${minute}`).getTime() + 60_000;
  return afterLast > clubDay.getTime() ? new Date(afterLast) : clubDay;
}

/** A run takes seconds: a folder that was stopped or replaced meanwhile must not come back. */
async function noteOutcome(
  atStart: BackupFolderRecord,
  stamp: (row: BackupFolderRecord) => BackupFolderRecord,
): Promise<BackupFolderRecord> {
  const stored = await getBackupFolder();
  // An unplugged stick may refuse even the comparison, and that failure has to be noted.
  const isSame = await stored?.handle.isSameEntry(atStart.handle).catch(() => true);
  if (!stored || !isSame) return stamp(atStart);
  const row = stamp(stored);
  await saveBackupFolder(row);
  return row;
}
