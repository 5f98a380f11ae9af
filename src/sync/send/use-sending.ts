/*
 * Takes a sync pack from the choice of its content to the finished step, either as QR chunks or as
 * an encrypted file. One signal holds the current step, and the sending operations share a runner
 * that stores the step they resolve to. Building the bundle comes first, then encoding or
 * encrypting, then delivery. Marking the bundle as exported and writing the audit entry come last,
 * so a failure before that leaves the bundle unmarked.
 */
import { useSignal } from '@preact/signals';
import { bundleQrChunks, encryptBundleFile } from '../../data/sync/bundle-transfer.ts';
import { buildBundle, markBundleExported } from '../../data/sync/bundles.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { BundleKind, SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { saveBlob } from '../../ui/save-blob.ts';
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

export type SendStep =
  /** `waiting` is a file whose share sheet needs another tap. */
  | { readonly name: 'choose'; readonly waiting?: SealedPack }
  | { readonly name: 'qr'; readonly pack: Pack; readonly chunks: readonly string[] }
  | { readonly name: 'done'; readonly how: 'qr' | 'file' };

export type Sending = ReturnType<typeof useSending>;

/**
 * Sends a pack by QR codes or as a file. Its records count as sent only on the way into `done`.
 * `verb` completes "Could not …".
 */
export function useSending(club: Cohort, verb: string) {
  const step = useSignal<SendStep>({ name: 'choose' });
  const action = useAction();

  // The step is set after `next` resolves. An operation that throws leaves it as it stood, or at a
  // bare `choose` if `make` had already reset it.
  const run = (next: () => Promise<SendStep>) =>
    action.run(verb, async () => {
      step.value = await next();
    });

  async function make(choice: PackChoice): Promise<Pack> {
    step.value = { name: 'choose' };
    // `||` turns week 0 into null for `buildBundle`, while the pack keeps the 0 and passes it on
    // to the audit entry.
    return { ...choice, bundle: await buildBundle(club, choice.kind, choice.week || null) };
  }

  async function seal(choice: PackChoice): Promise<SealedPack> {
    const pack = await make(choice);
    return { ...pack, file: await encryptBundleFile(pack.bundle, club.transfer_secret) };
  }

  async function fileIsSent({ bundle, kind, week }: Pack, shared: boolean): Promise<SendStep> {
    await markBundleExported(bundle);
    await writeAudit('EXPORT_FILE', club.cohort_id, { kind, week, shared });
    return { name: 'done', how: 'file' };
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

    // Showing the codes marks nothing. The pack waits in the `qr` step until it is handed in here.
    confirmCodes: ({ bundle, kind, week }: Pack) =>
      run(async () => {
        await markBundleExported(bundle);
        await writeAudit('EXPORT_QR', club.cohort_id, { kind, week });
        return { name: 'done', how: 'qr' };
      }),

    saveFile: (choice: PackChoice) =>
      run(async () => {
        const pack = await seal(choice);
        saveBlob(pack.file);
        return fileIsSent(pack, false);
      }),

    shareFile: (choice: PackChoice) =>
      run(async () => {
        const pack = await seal(choice);
        const outcome = await shareBundleFile(pack.file);
        // The sealed pack stays in the step, so that `shareNow` can offer the same file with no
        // building or encrypting between the tap and the share call.
        if (outcome === 'needs-tap') return { name: 'choose', waiting: pack };
        return outcome === 'shared' ? fileIsSent(pack, true) : { name: 'choose' };
      }),

    shareNow: (pack: SealedPack) =>
      run(async () => {
        const outcome = await shareBundleFileNow(pack.file);
        return outcome === 'shared' ? fileIsSent(pack, true) : { name: 'choose' };
      }),

    startOver(): void {
      action.clearFailure();
      step.value = { name: 'choose' };
    },
  };
}
