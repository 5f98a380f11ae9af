/*
 * Reads the stored server settings and runs uploads for the online backup panel. An upload feeds
 * progress and result while it runs, and afterwards the stored state is read again, since it tells
 * whether an unfinished upload is waiting. Uploading and stopping are separate actions, so each
 * has its own failure text. Changing the server and stopping both go through startAfresh, which
 * drops what was said about the old one.
 */
import { useSignal } from '@preact/signals';
import { cloudLine } from '../../data/sync/cloud/cloud-line.ts';
import { clearCloudConfig, getCloudConfig } from '../../data/sync/cloud/cloud-settings.ts';
import { hasPendingUpload } from '../../data/sync/cloud/stored-upload.ts';
import {
  type UploadProgress,
  type UploadResult,
  uploadFullBundle,
} from '../../data/sync/cloud/upload-club.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { CloudConfig } from '../../rules/sync/cloud/cloud-config.ts';
import { cloudSyncErrorText } from '../../rules/sync/cloud/cloud-error.ts';
import { OFFLINE_TEXT } from '../../rules/sync/cloud/cloud-words.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { useRecords } from '../../shell/use-records.ts';
import { useAction } from '../../ui/use-action.ts';

export type OnlineBackup = ReturnType<typeof useOnlineBackup>;

/** This device's connection to the sync server, and its uploads. */
export function useOnlineBackup() {
  const stored = useRecords(
    async () => ({ config: await getCloudConfig(), isPending: await hasPendingUpload() }),
    [],
  );
  const progress = useSignal<UploadProgress | null>(null);
  const result = useSignal<UploadResult | null>(null);
  const uploading = useAction();
  const stopping = useAction();

  const backUp = (config: CloudConfig, club: Cohort, force: boolean) =>
    uploading.run(null, async () => {
      stopping.clearFailure();
      // Clears the last outcome before the offline check, so an old success does not stand beside
      // a new error.
      result.value = null;
      progress.value = null;
      if (!navigator.onLine) throw new Error(OFFLINE_TEXT);
      try {
        result.value = await uploadFullBundle(cloudLine(config), club, {
          force,
          onProgress: next => {
            progress.value = next;
          },
          // Hooked to the upload's own completion, so an upload that breaks off or finds nothing
          // new leaves no audit entry.
          onUploaded: ({ size, resumedFrom }) =>
            writeAudit('CLOUD_UPLOAD', club.cohort_id, {
              kind: 'FULL',
              bytes: size,
              resumed_from: resumedFrom,
            }),
        });
      } catch (error) {
        throw new Error(cloudSyncErrorText(error), { cause: error });
      } finally {
        // Runs after success and failure alike: a finished upload is no longer pending, and one
        // that broke off has just become so.
        await stored.read();
      }
    });

  /** What was said about the last server does not hold for the next. */
  async function startAfresh(): Promise<void> {
    result.value = null;
    uploading.clearFailure();
    await stored.read();
  }

  const stop = () =>
    stopping.run('stop', async () => {
      // The settings go first, because startAfresh then reads them again and finds none, which
      // brings back the setup button. If clearing fails, the panel keeps its state and shows the
      // stop error.
      await clearCloudConfig();
      await startAfresh();
    });

  return {
    stored,
    progress: progress.value,
    result: result.value,
    isRunning: uploading.isBusy,
    uploadError: uploading.failure,
    stopError: stopping.failure,
    backUp,
    startAfresh,
    stop,
  };
}
