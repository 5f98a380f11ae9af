/*
 * Lists the backups on the server and lets each be downloaded or deleted. The list and the
 * requests belong to the hook behind the cloud object; a row keeps just its open question and its
 * two busy flags. After a deletion the hook fetches the list again, and the row goes when its name
 * is no longer in it.
 */
import { useSignal } from '@preact/signals';
import { backupSizeText, type CloudBackupEntry } from '../../../rules/sync/backup/cloud-answers.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { InlineQuestion } from '../../../ui/dialogs/InlineQuestion.tsx';
import { Loading } from '../../../ui/status/Loading.tsx';
import { useAction } from '../../../ui/use-action.ts';
import styles from '../../sync-pages.module.css';
import { whenText } from '../../when-text.ts';
import type { CloudBackup } from './use-cloud-backup.ts';

export function OnlineBackups({ cloud }: { cloud: CloudBackup }) {
  // Either one of two words or an array. Both words have to be ruled out before the length is
  // read, because a string has a length too.
  const { list } = cloud;
  return (
    <>
      <h3>Online backups</h3>
      {list === 'loading' ? (
        <Loading />
      ) : list === 'failed' ? (
        <p>The list could not be loaded.</p>
      ) : list.length === 0 ? (
        <p data-testid="cloud-empty">No backups online yet.</p>
      ) : (
        <ul class={styles.entries} data-testid="cloud-list">
          {list.map(entry => (
            <Entry key={entry.name} entry={entry} cloud={cloud} />
          ))}
        </ul>
      )}
    </>
  );
}

/**
 * Keyed by the backup's name in the list, so when another row is deleted an open question or busy
 * button stays with its own backup.
 */
function Entry({ entry, cloud }: { entry: CloudBackupEntry; cloud: CloudBackup }) {
  const { name, at, bytes } = entry;
  const isAsking = useSignal(false);
  // Two separate actions, so a slow download does not make the Delete button of the same row look
  // busy.
  const downloading = useAction();
  const deleting = useAction();
  const toggle = () => {
    isAsking.value = !isAsking.value;
  };

  function remove(): void {
    // Closing the question first brings the Delete button back, which then shows as busy until the
    // request and the new list are done.
    isAsking.value = false;
    // Not awaited, as the hook catches a failed deletion itself and puts the message in the card's
    // alert.
    void deleting.run(null, () => cloud.remove(name));
  }

  return (
    <li data-testid="cloud-entry" data-name={name}>
      <span>
        {whenText(at)} · {backupSizeText(bytes)} · <span class="muted">{name}</span>
      </span>
      <Button
        size="small"
        data-testid="cloud-download"
        busy={downloading.isBusy}
        onClick={() => downloading.run(null, () => cloud.download(name))}
      >
        Download
      </Button>
      {isAsking.value ? (
        <InlineQuestion
          label={`Delete ${name}`}
          confirm="Delete for good"
          confirmTestid="cloud-delete-confirm"
          danger
          onConfirm={remove}
          onClose={toggle}
        >
          Delete this backup from the server?
        </InlineQuestion>
      ) : (
        <Button
          size="small"
          icon="delete"
          data-testid="cloud-delete"
          busy={deleting.isBusy}
          onClick={toggle}
        >
          Delete
        </Button>
      )}
    </li>
  );
}
