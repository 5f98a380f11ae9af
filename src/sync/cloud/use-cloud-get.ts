/*
 * Drives the download screen as a chain of steps: start, fetching, one preview for each backup,
 * then a summary, or a plain "none" when nothing was found. Downloading yields a run with its
 * bundles and a cursor; merge and skip each settle the current bundle and ask stepAt for the next
 * step. The run and the tally travel inside the preview step, so there is no other state to keep
 * in line. The cursor is saved at the end of the chain, not on the way.
 */
import { useSignal } from '@preact/signals';
import { previewMerge } from '../../data/sync/apply-merge.ts';
import { cloudLine } from '../../data/sync/cloud/cloud-line.ts';
import {
  type DownloadProgress,
  downloadOtherDevices,
  type OtherDevices,
  saveSinceCursor,
} from '../../data/sync/cloud/download-others.ts';
import type { CloudConfig } from '../../rules/sync/cloud/cloud-config.ts';
import { cloudSyncErrorText } from '../../rules/sync/cloud/cloud-error.ts';
import { type CloudTally, OFFLINE_TEXT } from '../../rules/sync/cloud/cloud-words.ts';
import type { ConflictChoices } from '../../rules/sync/merge/conflicts.ts';
import type { MergePreview } from '../../rules/sync/merge/merge-bundle.ts';
import { session } from '../../shell/session/session.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { useAction } from '../../ui/use-action.ts';
import { mergeIntoDevice } from '../merge-into-device.ts';

const WRONG_CODE_TEXT =
  'That transfer code does not open the backups. Check it with the lead teacher.';

export interface PreviewStep {
  readonly name: 'preview';
  readonly run: OtherDevices;
  /**
   * Counts from 0 within run.bundles, so “Backup 1 of 2” is index 0.
   */
  readonly index: number;
  /**
   * The counts before this backup is decided on.
   */
  readonly tally: CloudTally;
  readonly preview: MergePreview;
}

type CloudGetStep =
  | { readonly name: 'start' }
  | { readonly name: 'fetching'; readonly progress: DownloadProgress | null }
  | { readonly name: 'none' }
  | PreviewStep
  | { readonly name: 'done'; readonly tally: CloudTally };

/** Downloads the other devices' backups and leads through them one by one. */
export function useCloudGet() {
  const step = useSignal<CloudGetStep>({ name: 'start' });
  const action = useAction();

  const get = (config: CloudConfig, typedCode: string) =>
    action.run(null, async () => {
      // Checked before the step changes, so an offline device stays on the form and just gets the
      // message.
      if (!navigator.onLine) throw new Error(OFFLINE_TEXT);
      const club = session.cohort;
      // The club's own code wins; the typed one counts only on a device without a club.
      const code = club?.transfer_secret ?? typedCode;
      const report = (progress: DownloadProgress | null) => {
        step.value = { name: 'fetching', progress };
      };
      report(null);
      try {
        const run = await downloadOtherDevices(cloudLine(config), code, club, report);
        if (run.type === 'WRONG_SECRET') throw new Error(WRONG_CODE_TEXT);
        // Files the download had to skip count from the start. With 1 such file and 2 bundles that
        // are both merged, the summary says 2 merged and 1 skipped.
        step.value = await stepAt(run, 0, { merged: 0, written: 0, skipped: run.skipped });
      } catch (error) {
        // Goes back to the form so that the adult can try again; otherwise the screen would be
        // stuck at fetching. The original error is kept as the cause.
        step.value = { name: 'start' };
        throw new Error(cloudSyncErrorText(error), { cause: error });
      }
    });

  // If the merge throws, the step is left as it was: the same backup stays on screen and the tally
  // does not count it.
  const merge = ({ run, index, tally, preview }: PreviewStep, choices: ConflictChoices) =>
    action.run(null, async () => {
      const plan = await mergeIntoDevice(preview, choices, { source: 'cloud' });
      void sessionAnchors.reload();
      // Both kept and fresh records of the plan count as written: 4 so far, 2 kept and 3 fresh
      // make 9.
      const written = tally.written + plan.keep.length + plan.fresh.length;
      step.value = await stepAt(run, index + 1, { ...tally, merged: tally.merged + 1, written });
    });

  const skip = ({ run, index, tally }: PreviewStep) =>
    action.run(null, async () => {
      step.value = await stepAt(run, index + 1, { ...tally, skipped: tally.skipped + 1 });
    });

  // Does not touch the cursor, so backups of a run left half-way are offered again.
  function startOver(): void {
    step.value = { name: 'start' };
  }

  const { isBusy, failure } = action;
  return { step: step.value, isBusy, failure, get, merge, skip, startOver };
}

/**
 * Gives the preview at index, or ends the run once index has passed the last bundle. With 2
 * bundles, 0 and 1 are previews and 2 is the end. Ending at index 0 means there were no bundles to
 * decide on, so the cursor may be saved whoever is signed in.
 */
async function stepAt(run: OtherDevices, index: number, tally: CloudTally): Promise<CloudGetStep> {
  const next = run.bundles[index];
  if (next) {
    // Made when its turn comes rather than for all bundles at once, because the merge before it
    // may have changed what is on this device.
    const preview = await previewMerge(session.cohort, next.bundle);
    return { name: 'preview', run, index, tally, preview };
  }
  // An adult who may not merge has decided nothing: the backups wait for a lead teacher.
  if (index === 0 || session.can('bundle.merge_results')) await saveSinceCursor(run.cursor);
  // Files that could not be read are no "nothing new".
  return index === 0 && tally.skipped === 0 ? { name: 'none' } : { name: 'done', tally };
}
