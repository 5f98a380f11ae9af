import { saveBackupFolder } from './backup-folder.ts';

const READ_WRITE = { mode: 'readwrite' } as const;

interface FolderPermissions {
  queryPermission?(access: typeof READ_WRITE): Promise<PermissionState>;
  requestPermission?(access: typeof READ_WRITE): Promise<PermissionState>;
}

interface FolderPicker {
  showDirectoryPicker(
    options: typeof READ_WRITE & { id: string },
  ): Promise<FileSystemDirectoryHandle>;
}

/** Lets the adult pick the folder for the backups from now on; false when none was picked. */
export async function chooseBackupFolder(): Promise<boolean> {
  const picker = window as unknown as FolderPicker;
  const handle = await picker
    .showDirectoryPicker({ ...READ_WRITE, id: 'qv-backup' })
    .catch(error => {
      if (error instanceof DOMException && error.name === 'AbortError') return null;
      throw error;
    });
  if (!handle) return false;
  await saveBackupFolder({
    id: 'folder',
    handle,
    folder_name: handle.name,
    last_ok_at: null,
    last_ok_day: null,
    last_file: null,
    error: null,
  });
  return true;
}

/** Access lapses when the browser restarts. Asking for it works only right after a press. */
export async function folderPermission(
  handle: FileSystemDirectoryHandle,
  ask: boolean,
): Promise<PermissionState> {
  const folder = handle as FolderPermissions;
  const state = (await folder.queryPermission?.(READ_WRITE)) ?? 'granted';
  if (state === 'granted' || !ask) return state;
  return (await folder.requestPermission?.(READ_WRITE)) ?? state;
}
