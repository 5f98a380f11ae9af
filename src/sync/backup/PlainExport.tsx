/*
 * Saves the whole club as a readable JSON file, after a warning has been confirmed. Pressing the
 * first button opens the dialog; confirming builds the full bundle, turns it into text, hands it
 * to the browser and writes an audit entry. The signal that shows the dialog also serves as the
 * permission to go on, so closing the dialog during the build stops the export.
 */
import { useSignal } from '@preact/signals';
import { buildBundle } from '../../data/sync/bundles.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { plainExport } from '../../rules/sync/backup/plain-export.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { saveBlob } from '../../ui/save-blob.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { useAction } from '../../ui/use-action.ts';

/** Nothing can import this file, so its records go on counting as not exported. */
export function PlainExport({ club }: { club: Cohort }) {
  const isAsking = useSignal(false);
  const note = useSignal<string | null>(null);
  // Holds the busy flag and the failure text, both shown inside the dialog, so a failed export
  // keeps the warning open with its reason.
  const saving = useAction();

  function ask(): void {
    // Clears what the last attempt left, so an old failure or "Saved" line is not taken for the
    // outcome of this one.
    saving.clearFailure();
    note.value = null;
    isAsking.value = true;
  }

  function close(): void {
    isAsking.value = false;
  }

  async function save(): Promise<void> {
    const bundle = await buildBundle(club, 'FULL');
    // Whoever cancels while a big club is read must not get the names in the clear all the same.
    if (!isAsking.value) return;
    // Nothing is awaited between the check above and handing over the file, so a cancel cannot
    // slip in between.
    const { name, text } = plainExport(bundle);
    saveBlob(new File([text], name, { type: 'application/json' }));
    // A bundle without a student list is logged as 0 students.
    const students = bundle.students?.length ?? 0;
    // Comes after the file is handed over, so an export cancelled in time leaves no entry. If this
    // write fails, the note and the closing below are not reached and the dialog stays open.
    await writeAudit('EXPORT_PLAIN_JSON', club.cohort_id, { kind: 'FULL', students });
    note.value = `Saved ${name}. Keep it somewhere safe and delete it when you no longer need it.`;
    close();
  }

  // Cancel takes the focus, so pressing Enter straight away does not save the unencrypted file.
  const actions = (
    <>
      <Button autofocus onClick={close}>
        Cancel
      </Button>
      <Button
        variant="danger"
        data-testid="backup-plain-confirm"
        busy={saving.isBusy}
        onClick={() => saving.run('save', save)}
      >
        Yes, save the plain .json
      </Button>
    </>
  );
  return (
    <>
      <Button data-testid="backup-plain" onClick={ask}>
        Export as plain .json
      </Button>
      <Notice text={note.value} data-testid="backup-plain-saved" />
      {isAsking.value && (
        <Dialog
          title="Save an unencrypted file?"
          data-testid="backup-plain-dialog"
          actions={actions}
          onClose={close}
        >
          <Alert tone="careful" data-testid="backup-plain-warning">
            The file has the children's names and all their records. It is{' '}
            <strong>not encrypted</strong>. Do not send it to a group chat or leave it on a shared
            USB stick.
          </Alert>
          <p>
            For moving data to another device, use “
            <Link href={href('/export', { kind: 'full' })}>Everything (backup file)</Link>” instead:
            it is locked with the transfer code. This app cannot import the .json file.
          </p>
          {saving.failure && <Alert tone="alert">{saving.failure}</Alert>}
        </Dialog>
      )}
    </>
  );
}
