import {
  backupFileName,
  isBackupFileName,
  replacedBackups,
  uniqueBackupName,
} from '../../../rules/sync/backup/backup-names.ts';

type Folder = FileSystemDirectoryHandle;

/** Adds a backup to the folder, then drops the oldest ones. Gives the new file's name. One at a time. */
export async function writeBackup(folder: Folder, content: Blob, now: Date): Promise<string> {
  const names: string[] = [];
  for await (const name of folder.keys()) names.push(name);
  const name = uniqueBackupName(backupFileName(now), names);
  await writeWhole(folder, name, content);
  await dropOldBackups(folder, names, name);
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
async function dropOldBackups(folder: Folder, earlier: readonly string[], written: string) {
  const backups: string[] = [];
  for (const name of earlier.filter(isBackupFileName)) {
    const size = await sizeOf(folder, name).catch(() => null);
    if (size === 0) await remove(folder, name);
    else if (size !== null) backups.push(name);
  }
  for (const name of replacedBackups(backups, written)) await remove(folder, name);
}

async function sizeOf(folder: Folder, name: string): Promise<number> {
  const entry = await folder.getFileHandle(name);
  return (await entry.getFile()).size;
}

/** What stays is tried again at the next run. */
function remove(folder: Folder, name: string): Promise<void> {
  return folder.removeEntry(name).catch(() => undefined);
}
