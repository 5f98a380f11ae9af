/*
 * Decides whether a club's backup is due, seals the club, sends it and notes the result in the
 * stored status. A failure comes back as a result, and is thrown only when the first look at the
 * status or the noting itself goes wrong.
 */
import { localDate } from '../../../base/dates.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { cloudBackupName } from '../../../rules/sync/backup/backup-names.ts';
import type { BackupTrigger } from '../../../rules/sync/backup/backup-trigger.ts';
import type { CloudBackupReason } from '../../../rules/sync/backup/cloud-answers.ts';
import {
  type NetworkState,
  shouldUploadBackup,
  withUploadError,
  withUploadOk,
} from '../../../rules/sync/backup/cloud-status.ts';
import { LockedError } from '../../../store/errors.ts';
import { CLOUD_BACKUP_EVENT } from '../backup-events.ts';
import { sealClub } from '../seal-club.ts';
import { cloudBackupBase } from './cloud-backup-base.ts';
import { putCloudBackup, timedRequest } from './cloud-backup-requests.ts';
import { changeCloudStatus, getCloudStatus, getCloudUploads } from './cloud-backup-store.ts';

export type CloudUploadResult =
  | { readonly kind: 'skipped' }
  | { readonly kind: 'ok'; readonly name: string }
  | {
      readonly kind: 'failed';
      readonly reason: CloudBackupReason;
      /**
       * Null when the error was thrown on this device; `cause` then holds it.
       */
      readonly detail: string | null;
      /** What was thrown, when the fault lay on this device. */
      readonly cause?: unknown;
    };

/** Uploads the sealed club when an upload is due, and notes how that went. */
export async function runCloudUpload(
  club: Cohort | null,
  trigger: BackupTrigger,
  now = new Date(),
  network = currentNetwork(),
  request = timedRequest,
): Promise<CloudUploadResult> {
  const base = cloudBackupBase();
  // Read outside the `try`: an error here reaches the caller, and no event is sent.
  const uploads = await getCloudUploads();
  // `at` is in UTC and `today` is the local day, so they can differ: at 00:30 on 8 March in UTC+1,
  // `at` still says 7 March.
  const [at, today] = [now.toISOString(), localDate(now)];
  if (!club || !base || !uploads || !shouldUploadBackup(uploads, trigger, today, network)) {
    return { kind: 'skipped' };
  }
  // Passing the last name keeps two uploads within one second apart.
  const name = cloudBackupName(now, uploads.last_name ? [uploads.last_name] : []);
  try {
    const state = await getCloudStatus();
    // The backup may have been turned off since `uploads` was read.
    if (!state) return { kind: 'skipped' };
    const sent = await putCloudBackup(base, state.token, name, await sealClub(club), request);
    // The change is applied to what is stored by now, so a switch set during the upload keeps its
    // new value.
    await changeCloudStatus(uploads, stored =>
      sent.ok ? withUploadOk(stored, at, today, name) : withUploadError(stored, at, sent.reason),
    );
    return sent.ok
      ? { kind: 'ok', name }
      : { kind: 'failed', reason: sent.reason, detail: sent.detail };
  } catch (cause) {
    // A lock that comes in between is no failure, so no error is noted.
    if (cause instanceof LockedError) return { kind: 'skipped' };
    await changeCloudStatus(uploads, stored => withUploadError(stored, at, 'SERVER'));
    return { kind: 'failed', reason: 'SERVER', detail: null, cause };
  } finally {
    // Comes after the status is written, so a listener that reads it finds the new one.
    window.dispatchEvent(new Event(CLOUD_BACKUP_EVENT));
  }
}

/**
 * Some browsers have no `navigator.connection`; `type` is undefined there.
 */
function currentNetwork(): NetworkState {
  const { connection } = navigator as { connection?: { type?: string } };
  return { online: navigator.onLine, type: connection?.type };
}
