/*
 * Restores a club from a backup kept online under a token. The adult enters the token, which may
 * be filled in from this device's own cloud status, and gets a list of backups. Picking one
 * downloads its text and hands it to FileImportPanel, which goes on as it would with a picked file
 * and reports the bundle through onBundle. Listing and downloading share one action, so they also
 * share the busy state and the error shown at the bottom.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import {
  downloadCloudBackup,
  listCloudBackups,
} from '../../data/sync/cloud-backup/cloud-backup-requests.ts';
import { getCloudStatus } from '../../data/sync/cloud-backup/cloud-backup-store.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import {
  backupSizeText,
  type CloudBackupEntry,
  requireCloudValue,
} from '../../rules/sync/backup/cloud-answers.ts';
import { cleanCloudToken, isCloudToken } from '../../rules/sync/backup/cloud-token.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { useAction } from '../../ui/use-action.ts';
import styles from '../sync-pages.module.css';
import { whenText } from '../when-text.ts';
import { FileImportPanel } from './FileImportPanel.tsx';
import type { OnBundle } from './on-bundle.ts';

const NO_TOKEN =
  'That is not a backup token. It is 43 letters and numbers; copy it exactly as it was written down.';

interface Props {
  base: string;
  /**
   * Passed on to the import, which refuses a backup of another club. With null, as on a new
   * device, a backup of any club is accepted there.
   */
  club: Cohort | null;
  onBundle: OnBundle;
}

export function CloudRestorePanel({ base, club, onBundle }: Props) {
  const typed = useSignal('');
  // Null until a list has been fetched, which differs from an empty list. The token is kept with
  // its entries, so a download uses the one the list came from even if the field has been edited
  // since.
  const listed = useSignal<{ token: string; entries: CloudBackupEntry[] } | null>(null);
  const opened = useSignal<{ name: string; text: string } | null>(null);
  const request = useAction();

  useEffect(() => {
    // Filling in the token is a mere convenience, so a failed read is ignored and the field stays
    // empty for typing.
    getCloudStatus().then(
      state => {
        // The status arrives later than the first render. By then someone may have begun to type,
        // and that must not be overwritten.
        if (state && typed.value === '') typed.value = state.token;
      },
      () => undefined,
    );
  }, []);

  function list(event: Event): void {
    event.preventDefault();
    void request.run(null, async () => {
      // Dropped before the token is checked, so that after a refusal or a failed request the list
      // of an earlier token is not left on screen.
      listed.value = null;
      const token = cleanCloudToken(typed.value);
      // Checked on the cleaned token before any request goes out. The thrown text shows up as the
      // action's failure.
      if (!isCloudToken(token)) throw new Error(NO_TOKEN);
      listed.value = { token, entries: requireCloudValue(await listCloudBackups(base, token)) };
    });
  }

  function download(name: string): void {
    void request.run(null, async () => {
      // The assertion holds because the buttons that call this are rendered only with a list, and
      // are disabled while a request runs, when list could set it to null.
      const text = requireCloudValue(await downloadCloudBackup(base, listed.value!.token, name));
      opened.value = { name, text };
    });
  }

  const backup = opened.value;
  return (
    <Card title="Restore from cloud" data-testid="cloud-restore">
      {backup ? (
        <>
          <p data-testid="cloud-restore-opened">Backup from {backup.name} downloaded.</p>
          <FileImportPanel
            key={backup.name}
            club={club}
            initialText={backup.text}
            onBundle={onBundle}
          />
          <Button
            onClick={() => {
              // The list is still held, so it comes back at once without another request.
              opened.value = null;
            }}
          >
            Pick another backup
          </Button>
        </>
      ) : (
        <>
          <form class="form" onSubmit={list}>
            <TextField
              id="cloud-token"
              data-testid="cloud-token-input"
              label="Backup token"
              hint="The 43-character token written down when Cloud backup was turned on."
              igbo={false}
              autocapitalize="none"
              value={typed.value}
              onValue={text => {
                typed.value = text;
              }}
            />
            <FormActions>
              <Button
                type="submit"
                variant="primary"
                disabled={request.isBusy || !typed.value.trim()}
              >
                Show my backups
              </Button>
            </FormActions>
          </form>
          {listed.value && (
            <Backups entries={listed.value.entries} disabled={request.isBusy} onPick={download} />
          )}
        </>
      )}
      {request.isBusy && <Loading>Working…</Loading>}
      {request.failure && (
        <Alert tone="alert" data-testid="cloud-restore-error">
          {request.failure}
        </Alert>
      )}
    </Card>
  );
}

interface BackupsProps {
  entries: readonly CloudBackupEntry[];
  /**
   * Blocks every button in the list, not just the one pressed, so that a second pick cannot start
   * while a request is running.
   */
  disabled: boolean;
  onPick: (name: string) => void;
}

function Backups({ entries, disabled, onPick }: BackupsProps) {
  // Reached when the server answered but has nothing for this token, as after a mistyped token
  // that still has the right form.
  if (entries.length === 0) {
    return <p data-testid="cloud-restore-empty">There are no backups online for this token.</p>;
  }
  return (
    <ul class={styles.entries} data-testid="cloud-restore-list">
      {entries.map(({ name, at, bytes }) => (
        <li key={name}>
          <span>
            {whenText(at)} · {backupSizeText(bytes)}
          </span>
          <Button
            data-testid="cloud-restore-pick"
            data-name={name}
            disabled={disabled}
            onClick={() => onPick(name)}
          >
            Use this backup
          </Button>
        </li>
      ))}
    </ul>
  );
}
