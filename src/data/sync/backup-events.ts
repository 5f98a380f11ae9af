/** Raised on the window after every run of a backup that was not skipped. */

export const BACKUP_EVENT = 'qv-backup';
export const CLOUD_BACKUP_EVENT = 'qv-cloud-backup';
