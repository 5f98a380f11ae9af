import {
  backupFileName,
  type FoundBackup,
  isBackupFileName,
  replaceableBackups,
  replacedBackups,
  uniqueBackupName,
} from '../../../rules/sync/backup/backup-names.ts';
import { type BundleOrigin, bundleOrigin } from '../../../rules/sync/bundle/bundle-envelope.ts';

type Folder = FileSystemDirectoryHandle;

/** More than a backup's clear header takes. */
const START_BYTES = 500;

/**
 * Adds a backup to the folder, then drops the oldest ones. Gives the new file's name. One at a time.
 * `outdated` is a backup of this device that is worth nothing beside the new one.
 */
export async function writeBackup(
  folder: Folder,
  content: Blob,
  now: Date,
  outdated: string | null = null,
): Promise<string> {
  const names: string[] = [];
  for await (const name of folder.keys()) names.push(name);
  for (const name of names.filter(isHalfWritten)) await remove(folder, name);
  const name = uniqueBackupName(backupFileName(now), names);
  await writeWhole(folder, name, content);
  await dropOldBackups(folder, names, name, await originOf(content), outdated);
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

/** What a power cut, or a stick pulled out, leaves beside a file that Chromium was writing. */
function isHalfWritten(name: string): boolean {
  return name.endsWith('.crswap') && isBackupFileName(name.slice(0, -'.crswap'.length));
}

/** Empty files, left by a power cut, take no backup's place. */
async function dropOldBackups(
  folder: Folder,
  earlier: readonly string[],
  written: string,
  own: BundleOrigin | null,
  outdated: string | null,
) {
  const found: FoundBackup[] = [];
  for (const name of earlier.filter(isBackupFileName)) {
    const file = await lookInto(folder, name).catch(() => null);
    if (file?.size === 0) await remove(folder, name);
    else if (file) found.push({ name, origin: file.origin });
  }
  // Erased since, this laptop counts as another device, and may need that very backup.
  const isOutdated = ({ name, origin }: FoundBackup) =>
    name === outdated && origin !== null && origin.device === own?.device;
  const names = replaceableBackups(
    found.filter(backup => !isOutdated(backup)),
    own,
  );
  const dropped = [
    ...found.filter(isOutdated).map(({ name }) => name),
    ...replacedBackups(names, written),
  ];
  for (const name of dropped) await remove(folder, name);
}

async function lookInto(folder: Folder, name: string) {
  const entry = await folder.getFileHandle(name);
  const file = await entry.getFile();
  return { size: file.size, origin: await originOf(file) };
}

async function originOf(backup: Blob): Promise<BundleOrigin | null> {
  return bundleOrigin(await backup.slice(0, START_BYTES).text());
}

/** What stays is tried again at the next run. */
function remove(folder: Folder, name: string): Promise<void> {
  return folder.removeEntry(name).catch(() => undefined);
}
