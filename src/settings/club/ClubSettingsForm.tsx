/*
 * Shows the club card of the settings: the transfer code and the editable fields if the session
 * has a club, or else the form that creates one.
 */
import { session } from '../../shell/session/session.ts';
import { ClubForm } from '../../shell/setup/ClubForm.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Step } from '../Step.tsx';
import { ClubFields } from './ClubFields.tsx';
import styles from './club.module.css';

/**
 * The step is keyed by the club's id, so another club mounts ClubFields anew, which matters
 * because that form is filled at mounting.
 */
export function ClubSettingsForm() {
  const club = session.cohort;
  return (
    <Card title="Club">
      {club ? (
        <Step key={club.cohort_id}>
          <dl class={styles.transfer}>
            <dt>Transfer code</dt>
            <dd data-testid="settings-transfer-secret">{club.transfer_secret}</dd>
          </dl>
          <ClubFields club={club} />
        </Step>
      ) : (
        <div class={styles.first}>
          <p>
            There is no club on this device yet. Create one, or import the children's list from
            another device.
          </p>
          <ClubForm onDone={() => undefined} />
        </div>
      )}
    </Card>
  );
}
