/*
 * Leads an adult through erasing the device, one step at a time: explanation, list of losses, PIN,
 * last question, then the wipe. One signal holds the current step, and the steps move it on
 * through callbacks or cancel back to the start. The wipe itself runs outside the component,
 * because the page may be gone before it ends; a failure is therefore reported through the frame.
 * The review step reads what would be lost and shows the code that the backups need.
 */
import { useSignal } from '@preact/signals';
import { messageOf } from '../../base/message-of.ts';
import { loadUnexported } from '../../data/club/club-records.ts';
import { loadErasingLosses } from '../../data/damaged-device.ts';
import { eraseSmallDatabases } from '../../data/settings/device-storage.ts';
import { showSaveFailure } from '../../shell/frame/save-failures.ts';
import { PinCheck } from '../../shell/lock/PinCheck.tsx';
import { openRoute } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import type { UnexportedEntry } from '../../store/export-marks.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { InlineQuestion } from '../../ui/dialogs/InlineQuestion.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { Step } from '../Step.tsx';
import styles from './storage.module.css';
import { notExportedText, unexportedLines } from './unexported-lines.ts';

/**
 * The steps run in this order, and cancel leads back to 'idle' from the three in the middle.
 * Nothing in the panel leads out of 'wiping'.
 */
type EraseState = 'idle' | 'review' | 'pin' | 'confirm' | 'wiping';

export function EraseDevicePanel() {
  const state = useSignal<EraseState>('idle');
  // Returns a handler instead of changing the state at once, so goTo('pin') can be handed over
  // during render and takes effect only when it is called.
  const goTo = (next: EraseState) => () => {
    state.value = next;
  };
  const cancel = goTo('idle');

  function erase(): void {
    // Set before the erase starts: the question with its confirm button gives way to "Erasing…",
    // so it can't be confirmed twice.
    state.value = 'wiping';
    void eraseDevice();
  }

  // All the elements are created on every render, but only the chosen one is mounted. Review
  // therefore starts its reads when its step is reached, not when the panel opens.
  const steps = {
    idle: (
      <>
        <p>
          Deletes every child, assessment, class session, club and teacher profile on this device,
          and the voice recordings made here (download them first on the Recordings tab). Files in
          the backup folder are kept. It cannot be undone.
        </p>
        <div>
          <Button icon="delete" data-testid="erase-start" onClick={goTo('review')}>
            Erase all data on this device
          </Button>
        </div>
      </>
    ),
    review: <Review onCancel={cancel} onContinue={goTo('pin')} />,
    pin: (
      <PinCheck label="Enter your PIN to erase" onAccepted={goTo('confirm')} onCancel={cancel} />
    ),
    confirm: (
      <InlineQuestion
        label="Erase this device"
        confirm="Yes, erase everything"
        confirmTestid="erase-confirm"
        danger
        onConfirm={erase}
        onClose={cancel}
      >
        Last check: erase everything on this device now? This cannot be undone.
      </InlineQuestion>
    ),
    wiping: <p role="status">Erasing…</p>,
  };
  // The state is also the key of Step, so each change of step mounts a new one instead of reusing
  // the last.
  return (
    <Card title="Erase all data on this device">
      {session.cohort && (
        <p>
          Club: <b>{session.cohort.name}</b>
        </p>
      )}
      <Step key={state.value}>{steps[state.value]}</Step>
    </Card>
  );
}

/** The club's records go first: cut off later, this leaves no child on the device. */
async function eraseDevice(): Promise<void> {
  // The small databases are touched only after the wipe has succeeded. An error from either call
  // ends up in the catch, so the caller can leave the promise unawaited.
  try {
    await session.wipe();
    await eraseSmallDatabases();
  } catch (error) {
    // The window is locked now, which has taken this page away: the frame has to tell of it.
    const hide = showSaveFailure({
      text: `Could not erase: ${messageOf(error)}`,
      // Takes the message away and goes back to this tab, but does not repeat the erase: the adult
      // passes through the review, PIN and question again.
      tryAgain() {
        hide();
        openRoute('/settings/offline');
      },
    });
  }
}

/**
 * Continue waits until the read has ended, so nobody goes on before seeing the losses. A failed
 * read enables it too, otherwise a device with unreadable records could never be erased.
 */
function Review({ onCancel, onContinue }: { onCancel: () => void; onContinue: () => void }) {
  const records = useRecords(loadUnexported, []);
  return (
    <>
      <Loaded records={records} what="what is not exported">
        {entries => <Losses entries={entries} />}
      </Loaded>
      <KeysOfBackups />
      <FormActions>
        <Button onClick={onCancel}>Cancel</Button>
        <Button
          variant="primary"
          data-testid="erase-continue"
          disabled={!records.value && !records.failure}
          onClick={onContinue}
        >
          Continue
        </Button>
      </FormActions>
    </>
  );
}

/** The backups outlast the erase, but what opens them is only on the club's devices. */
function KeysOfBackups() {
  const club = session.cohort;
  // Called before the early return, because hooks have to run in the same order on every render,
  // with or without a club.
  const losses = useRecords(loadErasingLosses, []);
  if (!club) return null;
  return (
    <Alert tone="careful">
      <p>
        The club’s backups open only with its transfer code. Write it down first:{' '}
        <strong>{club.transfer_secret}</strong>
      </p>
      {/* Better said for nothing than left out because it could not be read. */}
      {(losses.failure || losses.value?.hasCloudBackup) && (
        <p>The cloud backup also needs its token: Data › Backup shows it.</p>
      )}
    </Alert>
  );
}

function Losses({ entries }: { entries: readonly UnexportedEntry[] }) {
  // An empty list is an answer of its own and gets a plain sentence; the warning is for one or
  // more entries.
  if (entries.length === 0) return <p>Every record on this device has been exported.</p>;
  return (
    <Alert tone="alert" data-testid="unexported-warning">
      <p>{notExportedText(entries.length)}:</p>
      <ul class={styles.losses}>
        {unexportedLines(entries).map(line => (
          <li key={line}>{line}</li>
        ))}
      </ul>
      <p>
        They exist only on this device.{' '}
        <strong>Export them to another device first, or they are lost for good.</strong>
      </p>
    </Alert>
  );
}
