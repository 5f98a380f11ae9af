/** Small databases beside the club's records. Each belongs to the area that writes it. */

export const BACKUP_FOLDER_DB = 'qv-backup';
export const CLOUD_BACKUP_DB = 'qv-cloud-backup';
export const SAMPLE_SNAPSHOT_DB = 'qv-sample-snapshot';
export const HOME_DB = 'qv-home';
