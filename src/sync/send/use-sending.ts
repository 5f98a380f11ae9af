import { useSignal } from '@preact/signals';
import { bundleQrChunks, encryptBundleFile } from '../../data/sync/bundle-transfer.ts';
import { buildBundle, markBundleExported, markBundleSaved } from '../../data/sync/bundles.ts';
import { noteSentList } from '../../data/sync/phones/other-devices.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { BundleKind, SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { loadHasAllRecords } from '../../shell/phones/is-following.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { getStore } from '../../store/store.ts';
import { rememberWaiting } from '../../store/waiting-again.ts';
import { saveBlob } from '../../ui/save-blob.ts';
import type { ShareOutcome } from '../../ui/share-file.ts';
import { useAction } from '../../ui/use-action.ts';
import { shareBundleFile, shareBundleFileNow } from './share-bundle-file.ts';

/** What to send. Only results have a week; 0 stands for all of them. */
export interface PackChoice {
  readonly kind: BundleKind;
  readonly week: number | null;
}

interface Pack extends PackChoice {
  readonly bundle: SyncBundle;
}

interface SealedPack extends Pack {
  readonly file: File;
}

/** A saved file is still on this device, until somebody says that it is copied. */
export type SentBy = 'qr' | 'shared' | 'saved' | 'copied';

export type SendStep =
  /** `waiting` is a file whose share sheet needs another tap. */
  | { readonly name: 'choose'; readonly waiting?: SealedPack }
  | { readonly name: 'qr'; readonly pack: Pack; readonly chunks: readonly string[] }
  | SentStep;

export interface SentStep {
  readonly name: 'done';
  readonly how: SentBy;
  readonly kind: BundleKind;
  /**
   * Only for a file: no page hears of a full disk, of a “Save as” that was cancelled, or of a Bluetooth
   * transfer that broke off.
   */
  readonly waitAgain?: () => Promise<void>;
  readonly bundle: SyncBundle;
}

export type Sending = ReturnType<typeof useSending>;

/**
 * Sends a pack by QR codes or as a file. Its records count as sent only on the way into `done`.
 * `verb` completes "Could not …".
 */
export function useSending(club: Cohort, verb: string) {
  const step = useSignal<SendStep>({ name: 'choose' });
  const action = useAction();

  const run = (next: () => Promise<SendStep>) =>
    action.run(verb, async () => {
      step.value = await next();
    });

  async function make(choice: PackChoice): Promise<Pack> {
    step.value = { name: 'choose' };
    const { kind, week } = choice;
    const hasAll = await loadHasAllRecords();
    return { ...choice, bundle: await buildBundle(club, kind, week || null, getStore(), hasAll) };
  }

  async function seal(choice: PackChoice): Promise<SealedPack> {
    const pack = await make(choice);
    return { ...pack, file: await encryptBundleFile(pack.bundle, club.transfer_secret) };
  }

  async function fileIsSent(
    { bundle, kind, week }: Pack,
    shared: boolean,
    recordsWaitAgain: () => Promise<void>,
  ): Promise<SentStep> {
    await (shared ? markBundleExported(bundle) : markBundleSaved(bundle));
    await writeAudit('EXPORT_FILE', club.cohort_id, { kind, week, shared });
    const forgetList = await noteSentList(bundle);
    const waitAgain = async () => {
      await recordsWaitAgain();
      await forgetList();
    };
    return { name: 'done', how: shared ? 'shared' : 'saved', kind, bundle, waitAgain };
  }

  async function afterSheet(pack: Pack, outcome: ShareOutcome): Promise<SendStep> {
    if (outcome === 'cancelled') return { name: 'choose' };
    return fileIsSent(pack, true, await rememberWaiting(getStore()));
  }

  return {
    step: step.value,
    isBusy: action.isBusy,
    failure: action.failure,

    showCodes: (choice: PackChoice) =>
      run(async () => {
        const pack = await make(choice);
        return { name: 'qr', pack, chunks: await bundleQrChunks(pack.bundle, club) };
      }),

    confirmCodes: ({ bundle, kind, week }: Pack) =>
      run(async () => {
        await markBundleExported(bundle);
        await writeAudit('EXPORT_QR', club.cohort_id, { kind, week });
        await noteSentList(bundle);
        return { name: 'done', how: 'qr', kind, bundle };
      }),

    saveFile: (choice: PackChoice) =>
      run(async () => {
        const pack = await seal(choice);
        const waitAgain = await rememberWaiting(getStore());
        saveBlob(pack.file);
        return fileIsSent(pack, false, waitAgain);
      }),

    fileIsCopied: (sent: SentStep) =>
      run(async () => {
        await markBundleExported(sent.bundle);
        return { ...sent, how: 'copied' };
      }),

    fileIsMissing: ({ waitAgain }: SentStep) =>
      action.run(verb, async () => {
        try {
          await waitAgain?.();
        } finally {
          step.value = { name: 'choose' };
        }
      }),

    shareFile: (choice: PackChoice) =>
      run(async () => {
        const pack = await seal(choice);
        const outcome = await shareBundleFile(pack.file);
        return outcome === 'needs-tap'
          ? { name: 'choose', waiting: pack }
          : afterSheet(pack, outcome);
      }),

    shareNow: (pack: SealedPack) =>
      run(async () => afterSheet(pack, await shareBundleFileNow(pack.file))),

    startOver(): void {
      action.clearFailure();
      step.value = { name: 'choose' };
    },
  };
}
