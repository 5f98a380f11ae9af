import { readableRoles } from '../store/readable-roles.ts';
import { databaseExists } from '../store/small-database.ts';
import { getStore } from '../store/store.ts';
import { BACKUP_FOLDER_DB, CLOUD_BACKUP_DB } from './local-databases.ts';
import { forgetBackupFolder } from './sync/backup/backup-folder.ts';
import { deleteCloudBackupStore } from './sync/cloud-backup/cloud-backup-store.ts';

/** Needs a right PIN, and leaves the store locked. */
export function loadReadableRoles(teacherId: string, pin: string) {
  return readableRoles(getStore(), teacherId, pin);
}

export interface ErasingLosses {
  readonly unexported: number;
  readonly hasBackupFolder: boolean;
  readonly hasCloudBackup: boolean;
}

/** What erasing would cost. None of it needs a PIN or a readable record. */
export async function loadErasingLosses(): Promise<ErasingLosses> {
  const [unexported, hasBackupFolder, hasCloudBackup] = await Promise.all([
    getStore().unexportedCount(),
    databaseExists(BACKUP_FOLDER_DB),
    databaseExists(CLOUD_BACKUP_DB),
  ]);
  return { unexported, hasBackupFolder, hasCloudBackup };
}

/** For an erased device: whatever club comes next must not push the last one's backups out. Never fails. */
export async function stopAllBackups(): Promise<void> {
  await Promise.allSettled([forgetBackupFolder(), deleteCloudBackupStore()]);
}
