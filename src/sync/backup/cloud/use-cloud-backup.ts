/*
 * Ties the stored cloud status, the server's list and the card's messages together. The stored
 * status is the source of the token: once one is known, the list is fetched with it. User actions
 * run through one wrapper that clears the old messages and turns a returned text into the note or
 * a thrown error into the problem. Actions that alter the stored status bring the page's copy up
 * to date afterwards, and uploads and deletions also fetch the list again.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { nowIso } from '../../../base/dates.ts';
import { messageOf } from '../../../base/message-of.ts';
import { randomBytes } from '../../../base/random-bytes.ts';
import { CLOUD_BACKUP_EVENT } from '../../../data/sync/backup-events.ts';
import {
  deleteCloudBackup,
  downloadCloudBackup,
  listCloudBackups,
} from '../../../data/sync/cloud-backup/cloud-backup-requests.ts';
import {
  changeCloudStatus,
  deleteCloudBackupStore,
  getCloudStatus,
  saveCloudStatus,
} from '../../../data/sync/cloud-backup/cloud-backup-store.ts';
import { runCloudUpload } from '../../../data/sync/cloud-backup/run-cloud-upload.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import {
  type CloudBackupEntry,
  cloudBackupErrorText,
  requireCloudValue,
} from '../../../rules/sync/backup/cloud-answers.ts';
import { newCloudBackupState } from '../../../rules/sync/backup/cloud-status.ts';
import { newCloudToken } from '../../../rules/sync/backup/cloud-token.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { useWindowEvent } from '../../../shell/windows/use-window-event.ts';
import { saveBlob } from '../../../ui/save-blob.ts';

export type CloudBackup = ReturnType<typeof useCloudBackup>;

/** The cloud backup's state, its list on the server, and what its card can do with both. */
export function useCloudBackup(base: string, club: Cohort | null) {
  const state = useRecords(getCloudStatus, []);
  const list = useSignal<readonly CloudBackupEntry[] | 'loading' | 'failed'>('loading');
  const problem = useSignal<string | null>(null);
  const note = useSignal<string | null>(null);
  const isUploading = useSignal(false);
  // Read at the moment of the request. Downloading and deleting are offered only while a state is
  // loaded, which is what the assertion relies on.
  const token = () => state.value!.token;

  // An upload that runs in the background changes the stored status without this hook, so the
  // event makes it read again.
  useWindowEvent(CLOUD_BACKUP_EVENT, state.read);
  useEffect(() => {
    // Depends on the token alone, so a new upload time or a changed automatic setting does not
    // fetch the list again.
    if (state.value && list.value === 'loading') void loadList();
  }, [state.value?.token]);

  async function loadList(): Promise<void> {
    const asked = state.value?.token;
    if (!asked) return;
    const listed = await listCloudBackups(base, asked);
    // The backup may have been turned off, or given another token, while the server was answering;
    // that answer belongs to the old token and is dropped.
    if (state.value?.token !== asked) return;
    list.value = listed.ok ? listed.value : 'failed';
    // What an upload has just said comes first.
    if (!listed.ok) problem.value ??= cloudBackupErrorText(listed.reason, listed.detail);
  }

  /** Actions do not wait for each other: on a bad line one request can take two minutes. */
  async function act(work: () => Promise<string | null>): Promise<void> {
    // The messages are shared by the actions, so starting one clears what another has left.
    problem.value = null;
    note.value = null;
    try {
      note.value = await work();
    } catch (error) {
      problem.value = messageOf(error);
    }
  }

  const turnOn = () =>
    act(async () => {
      // A second press, or another window, must not replace a token that is being written down.
      await state.change(async () => {
        const stored = await getCloudStatus();
        if (stored) return stored;
        const fresh = newCloudBackupState(newCloudToken(randomBytes), nowIso());
        await saveCloudStatus(fresh);
        // A fresh token has no backups yet, so the list is known to be empty without asking. It
        // also keeps the effect from fetching, which a token found in the store still needs.
        list.value = [];
        return fresh;
      });
      return 'Cloud backup is on. Write the token down now.';
    });

  const turnOff = () =>
    act(async () => {
      await deleteCloudBackupStore();
      await state.read();
      // Back to the starting value, so that the effect fetches the list if a stored token turns up
      // later.
      list.value = 'loading';
      return 'Cloud backup is off on this laptop. The backups already online are kept; open them again with the token.';
    });

  const setAuto = (auto: boolean) =>
    act(async () => {
      // The new record is built from the stored one, not from the page's copy, so the other fields
      // keep their stored values.
      await changeCloudStatus(state.value!, stored => ({ ...stored, auto }));
      await state.read();
      return null;
    });

  async function upload(): Promise<void> {
    // The flag is set before anything is awaited, so a quick second press ends here.
    if (isUploading.value) return;
    isUploading.value = true;
    await act(async () => {
      const result = await runCloudUpload(club, 'MANUAL');
      // An outcome that is neither a success nor a failure gives null and so leaves no note.
      if (result.kind !== 'failed') return result.kind === 'ok' ? `Uploaded ${result.name}.` : null;
      // A failure with a cause is told in that cause's words; otherwise the reason and the
      // server's detail are put into words, as with "(10 MB used)" for a full store.
      if (result.cause) throw new Error(`Could not back up: ${messageOf(result.cause)}`);
      throw new Error(cloudBackupErrorText(result.reason, result.detail));
    });
    // Runs after a failed upload too, as the wrapper has caught the error, so the card can show
    // the stored failure.
    await state.read();
    isUploading.value = false;
    await loadList();
  }

  const download = (name: string) =>
    act(async () => {
      const text = requireCloudValue(await downloadCloudBackup(base, token(), name));
      saveBlob(new File([text], name, { type: 'application/octet-stream' }));
      return `Downloaded ${name}. Open it with Import › Open a file.`;
    });

  const remove = (name: string) =>
    act(async () => {
      // Has to pass before the list is fetched, so a refused deletion reports its reason and
      // leaves the row standing.
      requireCloudValue(await deleteCloudBackup(base, token(), name));
      await loadList();
      return `Deleted ${name}.`;
    });

  // The list, note and upload flag are handed out as values of this render, while state and
  // problem stay holders that the card can read from or write to.
  return {
    state,
    list: list.value,
    problem,
    note: note.value,
    isUploading: isUploading.value,
    turnOn,
    turnOff,
    setAuto,
    upload,
    download,
    remove,
  };
}
