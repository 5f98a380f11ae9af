/*
 * Lets an adult set up, run and stop uploads of the club to a backup server. The hook
 * useOnlineBackup holds the state and does the work; the panel picks a view from the stored
 * settings: the settings form while editing, a setup button without a config, otherwise the server
 * with its upload controls. Upload starts a backup and shows how it ended, and Sending shows how
 * far it has come. Settings cannot be changed or removed while an upload runs.
 */
import type { UploadProgress } from '../../data/sync/cloud/upload-club.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { backedUpText, kbText } from '../../rules/sync/cloud/cloud-words.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { ProgressBar } from '../../ui/status/ProgressBar.tsx';
import { CloudSettingsForm } from './CloudSettingsForm.tsx';
import { ServerLine } from './ServerLine.tsx';
import { type OnlineBackup, useOnlineBackup } from './use-online-backup.ts';

/** Sends the club to its own sync server, when an adult asks for it. */
export function OnlineBackupPanel({ club }: { club: Cohort | null }) {
  const backup = useOnlineBackup();
  const isEditing = useKeptSignal('cloud settings', false);
  const toggleForm = () => {
    isEditing.value = !isEditing.value;
  };
  return (
    <Card title="Online backup" data-testid="online-backup">
      <p class="muted">
        A locked copy on your own backup server. Nothing is sent until you press a button.
      </p>
      <Loaded records={backup.stored} what="the online backup's settings">
        {({ config, isPending }) => {
          // Comes before the check for a missing config, because the same form serves the first
          // setup, where config is null, and a later change.
          if (isEditing.value) {
            // The order matters: startAfresh forgets the last outcome and reads the stored
            // settings again, and then the form closes. Closed first, the panel would for a moment
            // show the old server, or the setup button. If startAfresh fails, the form stays open.
            const onSaved = () => backup.startAfresh().then(toggleForm);
            return <CloudSettingsForm config={config} onSaved={onSaved} onCancel={toggleForm} />;
          }
          if (!config) {
            return (
              <Button data-testid="cloud-setup" onClick={toggleForm}>
                Set up
              </Button>
            );
          }
          // The upload's error goes first when both are set. A new upload clears the stop error,
          // so that one does not linger beside later results.
          const error = backup.uploadError ?? backup.stopError;
          return (
            <>
              <ServerLine server={config.server} />
              {club ? (
                <Upload
                  backup={backup}
                  isPending={isPending}
                  start={force => backup.backUp(config, club, force)}
                />
              ) : (
                <p>
                  There is no club on this device yet.{' '}
                  <Link href={href('/cloud')}>Get a backup from the server</Link> or import the
                  children's list first.
                </p>
              )}
              {error && <Alert tone="alert">{error}</Alert>}
              <div class="row">
                <Button size="small" disabled={backup.isRunning} onClick={toggleForm}>
                  Change server or token
                </Button>
                <Button size="small" disabled={backup.isRunning} onClick={backup.stop}>
                  Stop using online backup
                </Button>
              </div>
            </>
          );
        }}
      </Loaded>
    </Card>
  );
}

interface UploadProps {
  backup: OnlineBackup;
  /**
   * An unfinished upload is stored on this device. The hook reads this again after an upload has
   * ended, so the hint appears as soon as one breaks off.
   */
  isPending: boolean;
  /**
   * With false the upload may answer NOTHING when there is nothing new. “Back up anyway” passes
   * true to send the club all the same.
   */
  start: (force: boolean) => void;
}

/**
 * The hook resets result to null when a backup starts, so the notices about the previous one
 * disappear without any work here. The hint about an unfinished backup is hidden while one is
 * running, since that run is already dealing with it.
 */
function Upload({ backup, isPending, start }: UploadProps) {
  const { isRunning, progress, result, uploadError } = backup;
  return (
    <>
      {isPending && !isRunning && (
        <Alert tone="careful" data-testid="cloud-pending">
          A backup stopped part-way. “Back up now” continues from where it stopped.
        </Alert>
      )}
      <div class="row">
        <Button variant="primary" busy={isRunning} onClick={() => start(false)}>
          {uploadError ? 'Try again' : 'Back up now'}
        </Button>
        <LinkButton href={href('/cloud')}>Get other devices' backups</LinkButton>
      </div>
      {isRunning && <Sending progress={progress} />}
      <Notice
        text={result?.type === 'DONE' ? backedUpText(result.size, result.resumedFrom) : null}
        data-testid="cloud-backup-done"
      />
      {result?.type === 'NOTHING' && (
        <Alert
          tone="info"
          role="status"
          data-testid="cloud-nothing"
          actions={<Button onClick={() => start(true)}>Back up anyway</Button>}
        >
          Nothing new to back up: everything on this device is already in a backup or an exported
          file.
        </Alert>
      )}
    </>
  );
}

function Sending({ progress }: { progress: UploadProgress | null }) {
  // Progress is null from the start of an upload until the first report arrives, so there are no
  // numbers to show yet.
  if (!progress) return <p role="status">Connecting…</p>;
  // A size of 0 would give the bar a maximum of 0; it gets 1 instead, so 0 of 0 is drawn as an
  // empty bar.
  const { sent, size } = progress;
  return (
    <>
      <p role="status">{`Sending… ${kbText(sent)} of ${kbText(size)}`}</p>
      <ProgressBar label="Sending the backup" value={sent} max={size || 1} />
    </>
  );
}
