/*
 * Takes the folder record from nothing chosen, through saving, to forgotten, and checks at both
 * ends that the database itself is absent, not merely empty.
 */
import { expect, test } from 'vitest';
import { databaseExists } from '../../../store/small-database.ts';
import {
  type BackupFolderRecord,
  backupFolderStatus,
  forgetBackupFolder,
  getBackupFolder,
  saveBackupFolder,
} from './backup-folder.ts';

const record: BackupFolderRecord = {
  id: 'folder',
  handle: { name: 'Club' } as FileSystemDirectoryHandle,
  folder_name: 'Club',
  last_ok_at: null,
  last_ok_day: null,
  last_file: null,
  error: null,
};

test('a device without a chosen folder has no database for one', async () => {
  expect(await getBackupFolder()).toBeNull();
  // Reading must not create the database, so this check comes after a read. Saving is what brings
  // it into being.
  expect(await databaseExists('qv-backup')).toBe(false);
  await saveBackupFolder(record);
  expect(await getBackupFolder()).toEqual(record);
  const status = await backupFolderStatus();
  expect(status).toMatchObject({ folder_name: 'Club', error: null });
  expect(status).not.toHaveProperty('handle');
  await forgetBackupFolder();
  expect(await getBackupFolder()).toBeNull();
  expect(await databaseExists('qv-backup')).toBe(false);
});
