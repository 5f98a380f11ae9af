import {
  BACKUPS_KEPT,
  backupFileName,
  backupsToDelete,
  type FoundBackup,
  isBackupFileName,
  replaceableBackups,
  uniqueBackupName,
} from '../../../rules/sync/backup/backup-names.ts';
import { type BundleOrigin, bundleOrigin } from '../../../rules/sync/bundle/bundle-envelope.ts';

type Folder = FileSystemDirectoryHandle;

/** More than a backup's clear header takes. */
const START_BYTES = 500;

/** Adds a backup to the folder, then drops the oldest ones. Gives the new file's name. One at a time. */
export async function writeBackup(folder: Folder, content: Blob, now: Date): Promise<string> {
  const names: string[] = [];
  for await (const name of folder.keys()) names.push(name);
  const name = uniqueBackupName(backupFileName(now), names);
  await writeWhole(folder, name, content);
  await dropOldBackups(folder, names, await originOf(content));
  return name;
}

/** A file exists, empty, before anything is written: on a full stick it would pass for a backup. */
async function writeWhole(folder: Folder, name: string, content: Blob): Promise<void> {
  const entry = await folder.getFileHandle(name, { create: true });
  try {
    await content.stream().pipeTo(await entry.createWritable());
    const { size } = await entry.getFile();
    if (size !== content.size) throw new Error('The file was not written in full');
  } catch (error) {
    await remove(folder, name);
    throw error;
  }
}

/** Empty files, left by a power cut, take no backup's place. */
async function dropOldBackups(
  folder: Folder,
  earlier: readonly string[],
  own: BundleOrigin | null,
) {
  const found: FoundBackup[] = [];
  for (const name of earlier.filter(isBackupFileName)) {
    const file = await fileOf(folder, name).catch(() => null);
    if (file?.size === 0) await remove(folder, name);
    else if (file) found.push({ name, origin: await originOf(file) });
  }
  // The one just written stays, whatever the clock said: it takes the first of the places.
  const replaced = backupsToDelete(replaceableBackups(found, own), BACKUPS_KEPT - 1);
  for (const name of replaced) await remove(folder, name);
}

async function fileOf(folder: Folder, name: string): Promise<File> {
  const entry = await folder.getFileHandle(name);
  return entry.getFile();
}

async function originOf(backup: Blob): Promise<BundleOrigin | null> {
  return bundleOrigin(await backup.slice(0, START_BYTES).text());
}

/** What stays is tried again at the next run. */
function remove(folder: Folder, name: string): Promise<void> {
  return folder.removeEntry(name).catch(() => undefined);
}
