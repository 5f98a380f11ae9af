import { vi } from 'vitest';
import { chooseBackupFolder } from '../../data/sync/backup/folder-access.ts';

/** A real, empty folder of the browser's own, which the folder picker gives from now on. */
export async function plugInStick(name = 'STICK'): Promise<FileSystemDirectoryHandle> {
  const root = await navigator.storage.getDirectory();
  const own = await root.getDirectoryHandle(crypto.randomUUID(), { create: true });
  const folder = await own.getDirectoryHandle(name, { create: true });
  vi.stubGlobal('showDirectoryPicker', async () => folder);
  return folder;
}

export async function chooseStick(name?: string): Promise<FileSystemDirectoryHandle> {
  const folder = await plugInStick(name);
  await chooseBackupFolder();
  return folder;
}

export async function namesIn(folder: FileSystemDirectoryHandle): Promise<string[]> {
  const names: string[] = [];
  for await (const name of folder.keys()) names.push(name);
  return names.sort();
}

export async function putFile(folder: FileSystemDirectoryHandle, name: string, text: string) {
  const entry = await folder.getFileHandle(name, { create: true });
  await new Blob([text]).stream().pipeTo(await entry.createWritable());
}

/** As after a restart of the browser: access is gone until the adult gives this answer. */
export function lapseAccess(answer: PermissionState) {
  let state: PermissionState = 'prompt';
  const handles = FileSystemHandle.prototype as unknown as Record<
    'queryPermission' | 'requestPermission',
    () => Promise<PermissionState>
  >;
  vi.spyOn(handles, 'queryPermission').mockImplementation(async () => state);
  return vi.spyOn(handles, 'requestPermission').mockImplementation(async () => {
    state = answer;
    return state;
  });
}
