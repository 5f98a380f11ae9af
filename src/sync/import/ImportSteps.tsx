/*
 * Leads one import from its source to a preview, then to the merge and its result, with a side way
 * to erasing when a stored record is damaged. One signal holds the current step together with the
 * data that step needs. Work that can fail goes through `run`, which moves on only when the work
 * succeeds; after a failure the adult stays on the same step and reads the message above it.
 */
import { useSignal } from '@preact/signals';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import type { ConflictChoices } from '../../rules/sync/merge/conflicts.ts';
import type { MergePreview } from '../../rules/sync/merge/merge-bundle.ts';
import { EraseAndRestore } from '../../shell/lock/damaged/EraseAndRestore.tsx';
import { session } from '../../shell/session/session.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { DamagedRecordError } from '../../store/errors.ts';
import type { SyncPlan } from '../../store/sync-plan.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import { mergeIntoDevice, previewHere } from '../merge-into-device.ts';
import { PageStep } from '../PageStep.tsx';
import { deletePack } from '../phones/phone-polling.ts';
import { MergePreviewView } from '../preview/MergePreviewView.tsx';
import type { Source } from './import-links.ts';
import { MergeDone } from './MergeDone.tsx';
import { SourcePanel } from './SourcePanel.tsx';

type ImportStep =
  | { name: 'source' }
  | { name: 'preview'; preview: MergePreview; packId: string | undefined }
  | { name: 'done'; plan: SyncPlan; isPackLeft: boolean; preview: MergePreview }
  | { name: 'erase' };

/** From one source to the preview, and on to the merge. */
export function ImportSteps({ via }: { via: Source }) {
  const shown = useSignal<ImportStep>({ name: 'source' });
  const isDamaged = useSignal(false);
  const importing = useAction();
  const step = shown.value;

  function run(next: () => Promise<ImportStep>): Promise<void> {
    return importing.run('import', async () => {
      try {
        shown.value = await next();
      } catch (error) {
        // Set before the error goes on to `useAction`, so the erase button can appear along with
        // the message. A later failure of another kind turns it off again.
        isDamaged.value = error instanceof DamagedRecordError;
        throw error;
      }
    });
  }

  async function showPreview(bundle: SyncBundle, packId?: string): Promise<boolean> {
    await run(async () => {
      return { name: 'preview', preview: await previewHere(bundle), packId };
    });
    // Tells the source whether its bundle was taken: after a failed preview the step is still
    // `source`, so the answer is false.
    return shown.value.name === 'preview';
  }

  function merge(choices: ConflictChoices): void {
    if (step.name !== 'preview') return;
    void run(async () => {
      // The pack is deleted only after the merge is stored. The other way round, a merge that
      // fails would lose what the phone had sent.
      const plan = await mergeIntoDevice(step.preview, choices);
      void sessionAnchors.reload();
      // Without a pack id nothing is deleted and nothing counts as left; with one, a false from
      // `deletePack` makes this true.
      const isPackLeft = step.packId !== undefined && !(await deletePack(step.packId));
      return { name: 'done', plan, isPackLeft, preview: step.preview };
    });
  }

  // Clears the message of the step being left. Cancelling touches neither the store nor the pack.
  const goTo = (name: 'source' | 'erase') => () => {
    importing.clearFailure();
    shown.value = { name };
  };

  // Rests on `isDamaged` and not on the failure text, because `goTo('erase')` clears that text and
  // the erase step still needs its eraser.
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
      {step.name === 'source' && <SourcePanel via={via} onBundle={showPreview} />}
      {step.name === 'preview' && (
        <PageStep>
          <MergePreviewView
            bundle={step.preview.bundle}
            preview={step.preview}
            canMergeResults={session.can('bundle.merge_results')}
            busy={importing.isBusy}
            onApply={merge}
            onCancel={goTo('source')}
          />
        </PageStep>
      )}
      {step.name === 'done' && (
        <MergeDone
          plan={step.plan}
          isPackLeft={step.isPackLeft}
          preview={step.preview}
          onMore={goTo('source')}
        />
      )}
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
