/*
 * Leads one adult through erasing a damaged device in three steps: a review of what will be lost,
 * the PIN, and a last question. The step signal decides which one is shown and only moves forward;
 * Cancel in any of them calls onCancel and leaves it to the parent to take this away. Nothing is
 * erased before the last question is confirmed. The erase then runs through a shared action, which
 * supplies the busy state and the failure text.
 */
import { useSignal } from '@preact/signals';
import { countText } from '../../../base/figure-text.ts';
import {
  type ErasingLosses,
  loadErasingLosses,
  stopAllBackups,
} from '../../../data/damaged-device.ts';
import type { Teacher } from '../../../store/profiles.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { InlineQuestion } from '../../../ui/dialogs/InlineQuestion.tsx';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { FormActions } from '../../../ui/fields/FormActions.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { useAction } from '../../../ui/use-action.ts';
import { session } from '../../session/session.ts';
import { useRecords } from '../../use-records.ts';
import { PinCheck } from '../PinCheck.tsx';
import styles from './EraseAndRestore.module.css';

interface Props {
  /**
   * Nobody is signed in here, so the adult is passed in: teacher_id says whose PIN is asked, and
   * the wipe receives the whole object.
   */
  eraser: Pick<Teacher, 'teacher_id' | 'seat' | 'roles'>;
  onCancel: () => void;
}

/** Nothing merges into a device with a damaged record: it is erased, and the setup leads to Import. */
export function EraseAndRestore({ eraser, onCancel }: Props) {
  const step = useSignal<'review' | 'pin' | 'confirm'>('review');
  const losses = useRecords(loadErasingLosses, []);
  const erasing = useAction();
  // Returns a handler and doesn't move by itself, so goTo('pin') can be called while rendering;
  // the step changes when the handler runs.
  const goTo = (next: typeof step.value) => () => {
    step.value = next;
  };

  // The order matters: the backups are stopped after the wipe has succeeded. If the wipe rejects,
  // the second line isn't reached and they stay as they were.
  async function erase(): Promise<void> {
    await session.wipe(eraser);
    await stopAllBackups();
  }

  // The failure stands outside the steps, so after a failed erase it appears below the last
  // question, which stays open. The PIN step turns autoFill off, so even a demo build waits for
  // someone to type.
  return (
    <section class={styles.panel}>
      <h2>Erase and restore this device</h2>
      {step.value === 'review' && (
        <Loaded records={losses} what="this device">
          {loaded => <Review losses={loaded} onCancel={onCancel} onContinue={goTo('pin')} />}
        </Loaded>
      )}
      {step.value === 'pin' && (
        <PinCheck
          label="Enter your PIN to erase"
          teacherId={eraser.teacher_id}
          autoFill={false}
          onAccepted={goTo('confirm')}
          onCancel={onCancel}
        />
      )}
      {step.value === 'confirm' && (
        <InlineQuestion
          label="Erase this device"
          confirm={erasing.isBusy ? 'Erasing…' : 'Yes, erase everything'}
          confirmTestid="erase-confirm"
          danger
          busy={erasing.isBusy}
          onConfirm={() => erasing.run('erase', erase)}
          onClose={onCancel}
        >
          Last check: erase everything on this device now? This cannot be undone.
        </InlineQuestion>
      )}
      {erasing.failure && <Alert tone="alert">{erasing.failure}</Alert>}
    </section>
  );
}

interface ReviewProps {
  losses: ErasingLosses;
  onCancel: () => void;
  onContinue: () => void;
}

/**
 * Explains the way back before anything is asked, and holds Continue until the box is ticked. It
 * erases nothing itself.
 */
function Review({ losses, onCancel, onContinue }: ReviewProps) {
  // Starts unticked at each mount, and unticking it disables Continue again. It rests on the
  // person's word: nothing here looks for a backup.
  const hasBackup = useSignal(false);
  // These pick the optional parts. With a cloud backup and no folder, step 1 adds the token and
  // the step about setting up backups appears; with a folder alone, just the latter does. An
  // unexported count of 0 hides the second alert, and 1 reads "1 record".
  const { unexported, hasBackupFolder, hasCloudBackup } = losses;
  return (
    <>
      <Alert tone="alert">
        A record on this device is damaged. To bring the club back from its last backup, the device
        has to be erased first.
      </Alert>
      <ol class={styles.steps}>
        <li>
          Find the last backup file and the transfer code. Another device of the club can make a
          fresh one on Data › Export, and shows the code there.
          {hasCloudBackup && ' A cloud backup also needs the token that was written down.'}
        </li>
        <li>Erase. Every record, every adult’s profile and every added story here is deleted.</li>
        <li>
          Set the device up again as admin and lead teacher, choose “Import the list from another
          device” and open the backup.
        </li>
        {(hasBackupFolder || hasCloudBackup) && (
          <li>Set up the backups again on Data › Backup. The saved ones are kept.</li>
        )}
      </ol>
      {unexported > 0 && (
        <Alert tone="careful" data-testid="erase-unexported">
          {countText(unexported, 'record')} never went to another device. What is newer than the
          last backup is lost for good.
        </Alert>
      )}
      <CheckboxField
        label="I have a backup and the transfer code"
        data-testid="erase-has-backup"
        checked={hasBackup.value}
        onValue={checked => {
          hasBackup.value = checked;
        }}
      />
      <FormActions>
        <Button onClick={onCancel}>Cancel</Button>
        <Button
          variant="primary"
          data-testid="erase-continue"
          disabled={!hasBackup.value}
          onClick={onContinue}
        >
          Continue
        </Button>
      </FormActions>
    </>
  );
}
