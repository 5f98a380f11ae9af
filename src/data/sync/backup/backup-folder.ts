import type { BackupFolderStatus } from '../../../rules/sync/backup/folder-status.ts';
import { SmallDatabase } from '../../../store/small-database.ts';
import { BACKUP_FOLDER_DB } from '../../local-databases.ts';

/** The folder that this device writes its backups into. */
export interface BackupFolderRecord extends BackupFolderStatus {
  id: 'folder';
  handle: FileSystemDirectoryHandle;
}

interface FolderSchema {
  folder: { key: string; value: BackupFolderRecord };
}

/** Exists only while a folder is chosen. */
const database = new SmallDatabase<FolderSchema>({
  name: BACKUP_FOLDER_DB,
  version: 1,
  upgrade: db => {
    db.createObjectStore('folder', { keyPath: 'id' });
  },
});

export async function getBackupFolder(): Promise<BackupFolderRecord | null> {
  return (await database.useExisting(db => db.get('folder', 'folder'))) ?? null;
}

/** How the backups into the folder went, without the folder itself. */
export async function backupFolderStatus(): Promise<BackupFolderStatus | null> {
  const record = await getBackupFolder();
  if (!record) return null;
  const { id, handle, ...status } = record;
  return status;
}

export async function saveBackupFolder(record: BackupFolderRecord): Promise<void> {
  await database.change(db => db.put('folder', record));
}

/** Ends the folder backups; the files in the folder stay. */
export async function forgetBackupFolder(): Promise<void> {
  await database.delete();
}
