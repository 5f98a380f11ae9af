/*
 * Asks for the device's name as the first step of the setup and warns beforehand if the page may
 * lose its data or is the demo. The name goes straight into the setup draft, which lives outside
 * the component, so it is still there after a step back or a remount. Moving on, or staying with a
 * message, goes through onStep; the wizard hands that message back as the rendered problem.
 */
import { normalizeName } from '../../rules/model/club-config.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { DEMO_PIN } from '../build-settings.ts';
import { isPassingPage } from '../device.ts';
import { SampleDataPanel } from '../lock/SampleDataPanel.tsx';
import styles from './setup.module.css';
import { setupDraft } from './setup-draft.ts';
import type { StepProps } from './steps.ts';

const NO_NAME = 'Give this device a name, for example "Club laptop" or "Ada\'s phone".';

export function DeviceStep({ problem, onStep }: StepProps) {
  // The signal itself, not its value: typing writes to the draft at once.
  const name = setupDraft.deviceName;

  function next(event: Event): void {
    event.preventDefault();
    // A name of three spaces normalizes to '' and keeps the adult on this step. The draft holds
    // the text as typed; the wizard normalizes it again before it sets up the device.
    if (normalizeName(name.value) === '') onStep('device', NO_NAME);
    else onStep('teacher');
  }

  return (
    <>
      <form class={styles.form} onSubmit={next}>
        {isPassingPage() && (
          <Alert tone="careful" data-testid="setup-passing">
            First press Share, then “Add to Home Screen” (on a Mac “Add to Dock”), and set the app
            up from its icon: Safari deletes what a page has stored after seven days without a
            visit.
          </Alert>
        )}
        {DEMO_PIN !== '' && (
          <Alert tone="careful">
            This is the demo, for practice: it types the PIN by itself. Start your own club at the
            address that “npm start” prints.
          </Alert>
        )}
        <TextField
          label="Device name"
          hint="Other devices see this name when you share data."
          placeholder="Club laptop"
          maxLength={60}
          value={name.value}
          onValue={value => {
            name.value = value;
          }}
        />
        {problem}
        <div class={styles.actions}>
          <Button type="submit" variant="primary">
            Next
          </Button>
        </div>
      </form>
      <SampleDataPanel />
    </>
  );
}
