/*
 * Lets an adult choose the folder for backups, allow access to it, save at once, change it or
 * stop. The card draws from one read, which gives the stored record and whether access is granted
 * now. The presses run through one wrapper that clears the old note, does the work, reads the
 * folder again and shows the new note. A failed backup mostly shows through the error in the
 * stored record, other failures through the action's own alert.
 */
import { useSignal } from '@preact/signals';
import {
  type BackupFolderRecord,
  forgetBackupFolder,
  getBackupFolder,
} from '../../data/sync/backup/backup-folder.ts';
import { chooseBackupFolder, folderPermission } from '../../data/sync/backup/folder-access.ts';
import { runBackup } from '../../data/sync/backup/run-backup.ts';
import { BACKUP_EVENT } from '../../data/sync/backup-events.ts';
import { isStorageProtected } from '../../data/this-device.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { backupErrorText } from '../../rules/sync/backup/folder-status.ts';
import { useRecords } from '../../shell/use-records.ts';
import { useWindowEvent } from '../../shell/windows/use-window-event.ts';
import { DamagedRecordError } from '../../store/errors.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Fold } from '../../ui/layout/Fold.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { useAction } from '../../ui/use-action.ts';
import { whenText } from '../when-text.ts';

const CHOSEN =
  'Folder chosen. A backup is saved after every End session and the first time the app is opened each day.';
const STOPPED = 'This laptop no longer saves backups to the folder. The files in it are kept.';

/**
 * Without a club a folder can still be chosen, changed or stopped; only “Back up now” is disabled.
 */
export function BackupFolderCard({ club }: { club: Cohort | null }) {
  const folder = useRecords(loadFolder, []);
  // The line on storage says “off” until this has been read.
  const isProtected = useRecords(isStorageProtected, []);
  const note = useSignal<string | null>(null);
  // Set by backUp alone. While it is true, the buttons to change the folder and to stop are
  // disabled, so neither can be pressed in the middle of a save.
  const isSaving = useSignal(false);
  const action = useAction();
  // Reads the folder again on the event, so the card also follows backups it did not start.
  useWindowEvent(BACKUP_EVENT, folder.read);

  /** The work gives the note to show. */
  const onPress = (verb: string, work: () => Promise<string | null>) => () =>
    action.run(verb, async () => {
      // Cleared before the work, so “Saved …” from an earlier press does not stand beside a new
      // failure.
      note.value = null;
      try {
        note.value = await work();
      } finally {
        // Runs after a failure too, because the record may now hold an error to show. Saving ends
        // only after this read, so the button stays busy until the card has the new state.
        await folder.read();
        isSaving.value = false;
      }
    });

  // When no folder is chosen the result is null, and the card shows no note.
  const choose = onPress('choose the folder', async () => {
    return (await chooseBackupFolder()) ? CHOSEN : null;
  });

  const stop = onPress('stop', async () => {
    await forgetBackupFolder();
    return STOPPED;
  });

  // Returns the note for a saved file. An ordinary failure returns null, as its reason is read
  // back from the record and shown by FolderStatus; a damaged record is thrown and so reaches the
  // action's alert.
  async function backUp(): Promise<string | null> {
    isSaving.value = true;
    const result = await runBackup(club, 'MANUAL');
    // The stored advice speaks of the stick, which is not at fault then.
    if (result.kind === 'failed' && result.cause instanceof DamagedRecordError) throw result.cause;
    return result.kind === 'ok' ? `Saved ${result.file}.` : null;
  }

  // Asks for access and, if it is granted, saves straight away, so one press does both. It has to
  // start from a press, since browsers tie such a request to a user's action. A request that fails
  // counts as denied: nothing is saved, and the button to allow access stays.
  async function allow({ handle }: BackupFolderRecord): Promise<string | null> {
    const access = await folderPermission(handle, true).catch(() => 'denied');
    return access === 'granted' ? backUp() : null;
  }

  // Only one button is primary at a time: “Allow access” while access is missing, then “Back up
  // now”.
  return (
    <Card title="Backup folder" data-testid="backup-folder">
      <p class="muted">
        Saves a locked copy after every End session and once a day. The last 10 are kept. Choose a
        folder on a USB stick.
      </p>
      <Loaded records={folder} what="the backup folder">
        {({ record, isGranted }) =>
          record ? (
            <>
              <FolderStatus record={record} />
              <FormActions>
                {!isGranted && (
                  <Button
                    variant="primary"
                    data-testid="backup-folder-allow"
                    onClick={onPress('back up', () => allow(record))}
                  >
                    Allow access to the folder
                  </Button>
                )}
                <Button
                  variant={isGranted ? 'primary' : 'plain'}
                  data-testid="backup-folder-now"
                  busy={isSaving.value}
                  disabled={!club}
                  onClick={onPress('back up', backUp)}
                >
                  {isSaving.value ? 'Saving…' : 'Back up now'}
                </Button>
              </FormActions>
            </>
          ) : (
            <Button variant="primary" data-testid="backup-folder-choose" onClick={choose}>
              Choose folder
            </Button>
          )
        }
      </Loaded>
      {action.failure && <Alert tone="alert">{action.failure}</Alert>}
      <Notice text={note.value} data-testid="backup-folder-note" />
      {folder.value?.record && (
        <Fold title="Change or stop">
          <FormActions>
            <Button data-testid="backup-folder-change" disabled={isSaving.value} onClick={choose}>
              Choose another folder
            </Button>
            <Button data-testid="backup-folder-stop" disabled={isSaving.value} onClick={stop}>
              Stop
            </Button>
          </FormActions>
        </Fold>
      )}
      <p class="muted small" data-testid="backup-persist">
        Persistent storage: {isProtected.value ? 'on' : 'off'}
      </p>
    </Card>
  );
}

/**
 * Without a record no permission is looked up and isGranted is false. With one, the false argument
 * means that opening the card does not ask the user. If the check fails it counts as “prompt”, so
 * the card offers the button to allow access.
 */
async function loadFolder() {
  const record = await getBackupFolder();
  const access = record && (await folderPermission(record.handle, false).catch(() => 'prompt'));
  return { record, isGranted: access === 'granted' };
}

/**
 * The last good backup and the error are shown independently: after a later failure the card still
 * names the last file saved and adds the alert below it.
 */
function FolderStatus({ record }: { record: BackupFolderRecord }) {
  const { folder_name, last_ok_at, last_file, error } = record;
  return (
    <>
      <div>
        <p>
          Folder: <strong data-testid="backup-folder-name">{folder_name}</strong>
        </p>
        <p data-testid="backup-folder-last">
          {last_ok_at
            ? `Last backup: ${whenText(last_ok_at)} (${last_file})`
            : 'No backup saved yet.'}
        </p>
      </div>
      {error && (
        <Alert tone="alert" data-testid="backup-folder-error">
          Backup folder not reachable ({whenText(error.at)}). {backupErrorText(error.reason)}
        </Alert>
      )}
    </>
  );
}
