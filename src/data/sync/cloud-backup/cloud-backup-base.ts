import { normaliseBaseUrl } from '../../../base/base-url.ts';

/** The backup server that this build was made for; without one there is no cloud backup. */
export function cloudBackupBase(): string | null {
  return normaliseBaseUrl(import.meta.env.VITE_CLOUD_BACKUP_ADDRESS);
}
