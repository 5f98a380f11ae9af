/*
 * Starts the folder and the cloud backup side by side, without waiting for either.
 */
import { BACKUP_FOLDER_DB, CLOUD_BACKUP_DB } from '../../data/local-databases.ts';
import { canPickFolder } from '../../data/sync/backup/can-pick-folder.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { BackupTrigger } from '../../rules/sync/backup/backup-trigger.ts';
import { databaseExists } from '../../store/small-database.ts';
import { type Services, services } from './services.ts';

type BackupService = Services['runBackup'];

/** Starts the backups that were set up. Nobody waits for them: each keeps a record of how it went. */
export function runBackups(club: Cohort | null, trigger: Exclude<BackupTrigger, 'MANUAL'>): void {
  if (!club) return;
  const run = async (name: string, load: BackupService | undefined): Promise<void> => {
    // The database's existence tells that the backup was set up. Asking first spares other devices
    // loading its code.
    if (!load || !(await databaseExists(name))) return;
    const backUp = await load();
    await backUp(club, trigger);
  };
  // Each run swallows its own failure, so one backup cannot hold up the other or leave an
  // unhandled rejection.
  if (canPickFolder()) run(BACKUP_FOLDER_DB, services.runBackup).catch(() => undefined);
  run(CLOUD_BACKUP_DB, services.runCloudUpload).catch(() => undefined);
}
