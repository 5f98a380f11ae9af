import { localDate } from '../../../base/dates.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import type { BackupTrigger } from '../../../rules/sync/backup/backup-trigger.ts';
import {
  backupErrorReason,
  shouldRunBackup,
  withBackupError,
  withBackupOk,
} from '../../../rules/sync/backup/folder-status.ts';
import { LockedError } from '../../../store/errors.ts';
import { withNamedLock } from '../../../store/named-lock.ts';
import { BACKUP_EVENT } from '../backup-events.ts';
import { sealClub } from '../seal-club.ts';
import { type BackupFolderRecord, getBackupFolder, saveBackupFolder } from './backup-folder.ts';
import { folderPermission } from './folder-access.ts';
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
  if (!club || !record || !shouldRunBackup(record, trigger, today)) return { kind: 'skipped' };
  // Before the wait for other runs: the browser lets us ask only right after the press.
  if (trigger === 'MANUAL') await folderPermission(record.handle, true).catch(() => undefined);
  // Two runs in one minute would pick the same name, and one that fails would remove the other's file.
  return withNamedLock('quorvel:backup-folder', async () => {
    // Two windows that were unlocked together both found the daily backup due.
    const stored = await getBackupFolder();
    if (!stored || !shouldRunBackup(stored, trigger, today)) return { kind: 'skipped' };
    const result = await backUpInto(stored, club, now);
    window.dispatchEvent(new Event(BACKUP_EVENT));
    return result;
  });
}

async function backUpInto(
  folder: BackupFolderRecord,
  club: Cohort,
  now: Date,
): Promise<BackupRunResult> {
  const at = now.toISOString();
  try {
    if ((await folderPermission(folder.handle, false)) !== 'granted') {
      throw new DOMException('No access to the folder', 'NotAllowedError');
    }
    const file = await writeBackup(folder.handle, await sealClub(club), now);
    await noteOutcome(folder, row => withBackupOk(row, at, localDate(now), file));
    return { kind: 'ok', file };
  } catch (cause) {
    // An adult has locked the laptop right after "End session": the folder is not at fault.
    if (cause instanceof LockedError) return { kind: 'skipped' };
    const reason = backupErrorReason(cause instanceof Error ? cause.name : null);
    const row = await noteOutcome(folder, row => withBackupError(row, at, reason));
    return { kind: 'failed', row, cause };
  }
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
