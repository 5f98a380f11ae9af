/*
 * Shows the cloud backup in whichever state it is in: not turned on, running, or unreadable. One
 * call to the hook supplies the state and the actions for the whole card, and the parts below
 * receive that same object, so a failed copy, upload or deletion ends up in one shared alert. A
 * loaded state of null means turned off and leads to the "Turn on" button. When reading the state
 * fails there is no token to work with, yet turning off is still offered as the way out.
 */
import { useSignal } from '@preact/signals';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { cloudBackupErrorText } from '../../../rules/sync/backup/cloud-answers.ts';
import type { CloudBackupState } from '../../../rules/sync/backup/cloud-status.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { InlineQuestion } from '../../../ui/dialogs/InlineQuestion.tsx';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { Notice } from '../../../ui/status/Notice.tsx';
import { whenText } from '../../when-text.ts';
import { CloudTokenBox } from './CloudTokenBox.tsx';
import { OnlineBackups } from './OnlineBackups.tsx';
import { type CloudBackup, useCloudBackup } from './use-cloud-backup.ts';

export function CloudBackupCard({ base, club }: { base: string; club: Cohort | null }) {
  const cloud = useCloudBackup(base, club);
  // Both are holders rather than plain values: the state also carries its failure, and the problem
  // can be written from further down the card.
  const { state, problem } = cloud;
  return (
    <Card title="Cloud backup" data-testid="cloud-backup">
      <p class="muted">
        A locked copy online; the server cannot read it. The last 10 are kept. Not sent on mobile
        data.
      </p>
      <Loaded records={state} what="the cloud backup">
        {loaded =>
          loaded ? (
            <Uploads state={loaded} cloud={cloud} hasClub={club !== null} />
          ) : (
            <Button variant="primary" data-testid="cloud-turn-on" onClick={cloud.turnOn}>
              Turn on
            </Button>
          )
        }
      </Loaded>
      {state.failure && !state.value && <TurnOff onConfirm={cloud.turnOff} />}
      {problem.value && (
        <Alert tone="alert" data-testid="cloud-problem">
          {problem.value}
        </Alert>
      )}
      <Notice text={cloud.note} data-testid="cloud-note" />
      {state.value && <OnlineBackups cloud={cloud} />}
      <p>
        <Link
          alone
          class="tap-link"
          data-testid="cloud-restore-link"
          href={href('/import', { via: 'cloud' })}
        >
          Restore from cloud
        </Link>
      </p>
    </Card>
  );
}

interface UploadsProps {
  /**
   * The loaded record itself, already known not to be null, unlike the holder of the same name
   * inside cloud.
   */
  state: CloudBackupState;
  cloud: CloudBackup;
  /**
   * Without a club there is nothing to upload, so that button is disabled; the token, the
   * automatic setting and turning off stay usable.
   */
  hasClub: boolean;
}

function Uploads({ state, cloud, hasClub }: UploadsProps) {
  // The last success and the last error are drawn independently. After a first upload that fails,
  // the card says "Nothing uploaded yet." and shows the error beneath it.
  const { token, auto, last_ok_at, last_name, error } = state;
  return (
    <>
      <CloudTokenBox
        token={token}
        onProblem={text => {
          // Goes into the same alert as the hook's own problems, so the next action on the card
          // clears it.
          cloud.problem.value = text;
        }}
      />
      <CheckboxField
        label="Auto-upload after every End session and the first time the app is opened each day"
        data-testid="cloud-auto"
        checked={auto}
        onValue={cloud.setAuto}
      />
      <p data-testid="cloud-last">
        {last_ok_at
          ? `Last upload: ${whenText(last_ok_at)} (${last_name})`
          : 'Nothing uploaded yet.'}
      </p>
      {error && (
        <Alert tone="careful" data-testid="cloud-error">
          Last upload failed ({whenText(error.at)}). {cloudBackupErrorText(error.reason)}
        </Alert>
      )}
      <div class="row">
        <Button
          variant="primary"
          data-testid="cloud-upload-now"
          busy={cloud.isUploading}
          disabled={!hasClub}
          onClick={cloud.upload}
        >
          {cloud.isUploading ? 'Uploading…' : 'Upload now'}
        </Button>
        <TurnOff onConfirm={cloud.turnOff} />
      </div>
    </>
  );
}

/**
 * Asks before it acts, because confirming deletes this device's copy of the token. It is used both
 * in the row of a working backup and alone under a failed load; the second needs a missing state,
 * so the two do not appear together.
 */
function TurnOff({ onConfirm }: { onConfirm: () => void }) {
  const isAsking = useSignal(false);
  // One function serves both ways: it opens the question from the button and closes it from the
  // question.
  const toggle = () => {
    isAsking.value = !isAsking.value;
  };
  if (!isAsking.value) {
    return (
      <Button data-testid="cloud-off" onClick={toggle}>
        Turn off
      </Button>
    );
  }
  return (
    <InlineQuestion
      label="Turn off the cloud backup"
      confirm="Turn off and forget the token"
      confirmTestid="cloud-off-confirm"
      danger
      onConfirm={onConfirm}
      onClose={toggle}
    >
      Check the token is written down first. Backups already online stay there; you can open them
      again with the token.
    </InlineQuestion>
  );
}
