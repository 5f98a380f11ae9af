import { useSignal } from '@preact/signals';
import { previewList, previewMerge } from '../../data/sync/apply-merge.ts';
import { lostResultsWaitAgain } from '../../data/sync/phones/lost-results.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import type { ConflictChoices } from '../../rules/sync/merge/conflicts.ts';
import type { MergePreview } from '../../rules/sync/merge/merge-bundle.ts';
import { mergeNotices } from '../../rules/sync/merge/merge-notices.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { EraseAndRestore } from '../../shell/lock/damaged/EraseAndRestore.tsx';
import { loadHasAllRecords } from '../../shell/phones/is-following.ts';
import { session } from '../../shell/session/session.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { DamagedRecordError } from '../../store/errors.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import { mergeIntoDevice } from '../merge-into-device.ts';
import { NeedsLead } from '../NeedsLead.tsx';
import { PageStep } from '../PageStep.tsx';
import { deletePack } from '../phones/phone-polling.ts';
import { MergePreviewView } from '../preview/MergePreviewView.tsx';
import type { Source } from './import-links.ts';
import { MergeDone, type MergeDoneProps } from './MergeDone.tsx';
import { PacksLeft } from './PacksLeft.tsx';
import { SourcePanel } from './SourcePanel.tsx';

type ImportStep =
  | { name: 'source' }
  | { name: 'preview'; preview: MergePreview; packId: string | undefined }
  | ({ name: 'done' } & Omit<MergeDoneProps, 'onMore'>)
  | { name: 'erase' };

async function previewOf(bundle: SyncBundle): Promise<MergePreview> {
  const { cohort } = session;
  if (bundle.kind !== 'ROSTER') return previewMerge(cohort, bundle);
  if (!(await loadHasAllRecords())) return previewList(cohort, bundle);
  const preview = await previewMerge(cohort, bundle);
  const { result } = preview;
  // The list may be the first to tell the phone on which the club began of a laptop.
  const isLeading = !result.ok || (await loadHasAllRecords(result.nextState.class_sessions));
  return isLeading ? preview : previewList(cohort, bundle);
}

/** From one source to the preview, and on to the merge. */
export function ImportSteps({ via }: { via: Source }) {
  const shown = useSignal<ImportStep>({ name: 'source' });
  const isDamaged = useSignal(false);
  const importing = useAction();
  const step = shown.value;

  function run(next: () => Promise<ImportStep>, verb: string | null = 'import'): Promise<void> {
    return importing.run(verb, async () => {
      try {
        shown.value = await next();
      } catch (error) {
        isDamaged.value = error instanceof DamagedRecordError;
        throw error;
      }
    });
  }

  async function showPreview(bundle: SyncBundle, packId?: string): Promise<boolean> {
    await run(async () => ({ name: 'preview', preview: await previewOf(bundle), packId }));
    return shown.value.name === 'preview';
  }

  function merge(choices: ConflictChoices): void {
    if (step.name !== 'preview') return;
    void run(async () => {
      const { bundle, result } = step.preview;
      const isFirst = !session.cohort;
      const plan = await mergeIntoDevice(step.preview, choices);
      // Over Wi-Fi all results go along each time, and may wait on the laptop for a lead teacher.
      if (via !== 'laptop') await lostResultsWaitAgain(step.preview).catch(console.error);
      void sessionAnchors.reload();
      // What was decided here may have been all that the other packs waited for.
      phonesBanner.held = [];
      const isPackLeft = step.packId !== undefined && !(await deletePack(step.packId));
      const unlisted = result.ok ? result.unknown_student_ids.length : 0;
      const notices = mergeNotices(step.preview);
      return { name: 'done', bundle, plan, notices, unlisted, isPackLeft, isFirst };
    });
  }

  const goTo = (name: 'source' | 'erase') => () => {
    importing.clearFailure();
    shown.value = { name };
  };

  /** Drops what was scanned, unless it waits for a lead teacher. In the list of packs each has a button for that. */
  function cancel(): void {
    const { packId, preview } = step.name === 'preview' ? step : {};
    const mayMerge = preview?.bundle.kind === 'ROSTER' || session.can('bundle.merge_results');
    if (via !== 'scan' || !mayMerge || packId === undefined) goTo('source')();
    else {
      void run(async () => {
        if (!(await deletePack(packId))) {
          throw new Error('The scan could not be discarded. Try again.');
        }
        return { name: 'source' };
      }, null);
    }
  }

  const eraser = isDamaged.value && session.can('device.wipe') ? session.teacher : null;
  const eraseButton = eraser && (
    <Button icon="delete" data-testid="import-erase" onClick={goTo('erase')}>
      Erase and restore…
    </Button>
  );
  return (
    <>
      {importing.failure && (
        <Alert tone="alert" data-testid="import-error" actions={eraseButton}>
          {importing.failure}
        </Alert>
      )}
      {step.name === 'source' && (
        <>
          {via === 'scan' && (
            <>
              <PacksLeft />
              <NeedsLead />
            </>
          )}
          <SourcePanel via={via} onBundle={showPreview} />
        </>
      )}
      {step.name === 'preview' && (
        <PageStep>
          <MergePreviewView
            bundle={step.preview.bundle}
            preview={step.preview}
            canMergeResults={session.can('bundle.merge_results')}
            via={via}
            otherPacks={phonesBanner.packs.filter(({ id }) => id !== step.packId).length}
            busy={importing.isBusy}
            onApply={merge}
            onCancel={cancel}
          />
        </PageStep>
      )}
      {step.name === 'done' && <MergeDone {...step} onMore={goTo('source')} />}
      {step.name === 'erase' && eraser && (
        <PageStep>
          <Card>
            <EraseAndRestore eraser={eraser} onCancel={goTo('source')} />
          </Card>
        </PageStep>
      )}
    </>
  );
}
