import type { BackupTrigger } from './backup-trigger.ts';

export type BackupErrorReason = 'PERMISSION' | 'NOT_FOUND' | 'WRITE';

/** How the backups into the chosen folder went. A failure stands beside the last success. */
export interface BackupFolderStatus {
  folder_name: string;
  last_ok_at: string | null;
  /** The local calendar date, by which a daily backup is due. */
  last_ok_day: string | null;
  last_file: string | null;
  error: { at: string; reason: BackupErrorReason } | null;
}

const ERROR_TEXTS: Readonly<Record<BackupErrorReason, string>> = {
  PERMISSION: 'Open Data › Backup and press Allow access to the folder.',
  NOT_FOUND:
    'The folder or USB stick is missing. Plug it back in, or choose the folder again on Data › Backup.',
  WRITE:
    'The file could not be saved. Check the USB stick has space, then press Back up now on Data › Backup.',
};

export function shouldRunBackup(
  status: BackupFolderStatus | null,
  trigger: BackupTrigger,
  today: string,
): boolean {
  return status !== null && (trigger !== 'DAILY' || status.last_ok_day !== today);
}

export function withBackupOk<T extends BackupFolderStatus>(
  status: T,
  at: string,
  day: string,
  file: string,
): T {
  return { ...status, last_ok_at: at, last_ok_day: day, last_file: file, error: null };
}

export function withBackupError<T extends BackupFolderStatus>(
  status: T,
  at: string,
  reason: BackupErrorReason,
): T {
  return { ...status, error: { at, reason } };
}

/** From the name of what was thrown. */
export function backupErrorReason(name: string | null): BackupErrorReason {
  if (name === 'NotAllowedError' || name === 'SecurityError') return 'PERMISSION';
  return name === 'NotFoundError' ? 'NOT_FOUND' : 'WRITE';
}

export function backupErrorText(reason: BackupErrorReason): string {
  return ERROR_TEXTS[reason];
}

/** The dashboard's urgent to-do, until the next backup succeeds. */
export function backupFolderAlert(
  status: Pick<BackupFolderStatus, 'error'> | null,
): { title: string; detail: string } | null {
  if (!status?.error) return null;
  return { title: 'Backup folder not reachable', detail: backupErrorText(status.error.reason) };
}
