import { localDate } from '../../../base/dates.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { cloudBackupName } from '../../../rules/sync/backup/backup-names.ts';
import type { BackupTrigger } from '../../../rules/sync/backup/backup-trigger.ts';
import type { CloudBackupReason } from '../../../rules/sync/backup/cloud-answers.ts';
import {
  type CloudUploads,
  cloudNetworkAllowed,
  isUploadDue,
  type NetworkState,
  withUploadError,
  withUploadOk,
} from '../../../rules/sync/backup/cloud-status.ts';
import { LockedError } from '../../../store/errors.ts';
import { withNamedLock } from '../../../store/named-lock.ts';
import { CLOUD_BACKUP_EVENT } from '../backup-events.ts';
import { sealClub } from '../seal-club.ts';
import { cloudBackupBase } from './cloud-backup-base.ts';
import { type HttpRequest, putCloudBackup, timedRequest } from './cloud-backup-requests.ts';
import { changeCloudStatus, getCloudStatus, getCloudUploads } from './cloud-backup-store.ts';

export type CloudUploadResult =
  | { readonly kind: 'skipped' }
  | { readonly kind: 'ok'; readonly name: string }
  | {
      readonly kind: 'failed';
      readonly reason: CloudBackupReason;
      readonly detail: string | null;
      /** What was thrown, when the fault lay on this device. */
      readonly cause?: unknown;
    };

type StatusChange = (stored: CloudUploads) => CloudUploads;

/**
 * What a full disk could not note. Without it an upload that has arrived would stay owed, and push one older
 * backup after the other out of the server.
 */
let unnoted: StatusChange | null = null;

async function note(seen: CloudUploads, change: StatusChange): Promise<void> {
  unnoted = await changeCloudStatus(seen, change).then(
    () => null,
    () => change,
  );
}

/** Uploads the sealed club when an upload is due, and notes how that went. */
export async function runCloudUpload(
  club: Cohort | null,
  trigger: BackupTrigger,
  now = new Date(),
  network = currentNetwork(),
  request = timedRequest,
): Promise<CloudUploadResult> {
  // In turn: two that are due for the same reason would push out two older backups.
  return withNamedLock('quorvel:cloud-backup', async () => {
    const [base, stored] = [cloudBackupBase(), await getCloudUploads()];
    const uploads = stored && unnoted ? unnoted(stored) : stored;
    if (!club || !base || !uploads || !isUploadDue(uploads, trigger, now)) {
      return { kind: 'skipped' };
    }
    if (trigger !== 'MANUAL' && !cloudNetworkAllowed(network)) {
      if (!uploads.is_owed) {
        await note(uploads, known => ({ ...known, is_owed: true }));
        window.dispatchEvent(new Event(CLOUD_BACKUP_EVENT));
      }
      return { kind: 'skipped' };
    }
    return upload({ club, base, uploads, now, request });
  });
}

interface Upload {
  club: Cohort;
  base: string;
  uploads: CloudUploads;
  now: Date;
  request: HttpRequest;
}

async function upload({ club, base, uploads, now, request }: Upload): Promise<CloudUploadResult> {
  const [at, today] = [now.toISOString(), localDate(now)];
  const name = cloudBackupName(now, uploads.last_name ? [uploads.last_name] : []);
  try {
    const state = await getCloudStatus();
    if (!state) return { kind: 'skipped' };
    // Whoever closes the laptop in the middle finds the upload under way again after the next unlock. A
    // full disk, which can't note that, needs the upload all the more.
    await changeCloudStatus(uploads, stored => ({ ...stored, is_owed: true })).catch(
      () => undefined,
    );
    const sent = await putCloudBackup(base, state.token, name, await sealClub(club), request);
    await note(uploads, stored =>
      sent.ok ? withUploadOk(stored, at, today, name) : withUploadError(stored, at, sent.reason),
    );
    return sent.ok
      ? { kind: 'ok', name }
      : { kind: 'failed', reason: sent.reason, detail: sent.detail };
  } catch (cause) {
    // An adult locked the laptop meanwhile: the upload follows after the next unlock.
    const isLocked = cause instanceof LockedError;
    // What else fails on this device would fail again, and each try seals the whole club.
    await note(uploads, stored => ({
      ...(isLocked ? stored : withUploadError(stored, at, 'SERVER')),
      is_owed: isLocked,
    }));
    if (isLocked) return { kind: 'skipped' };
    return { kind: 'failed', reason: 'SERVER', detail: null, cause };
  } finally {
    window.dispatchEvent(new Event(CLOUD_BACKUP_EVENT));
  }
}

function currentNetwork(): NetworkState {
  const { connection } = navigator as { connection?: { type?: string } };
  return { online: navigator.onLine, type: connection?.type };
}
