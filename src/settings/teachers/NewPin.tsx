/*
 * Sets a new PIN for a teacher. For somebody else the pad opens at once; for one's own profile
 * `PinCheck` must first accept the current PIN. The chosen PIN goes to `setNewPin`, and its line
 * to `onEnd`.
 */
import { useSignal } from '@preact/signals';
import { DEMO_PIN } from '../../shell/build-settings.ts';
import { PinCheck } from '../../shell/lock/PinCheck.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import { Step } from '../Step.tsx';
import { ChoosePin } from './ChoosePin.tsx';
import { isOwn, setNewPin } from './profile-changes.ts';
import type { RowTaskProps } from './TeacherList.tsx';

export function NewPin({ teacher, onEnd }: RowTaskProps) {
  const own = isOwn(teacher);
  // A plain signal and not a kept one, so one's own current PIN is asked for again whenever this
  // step is mounted anew. It stays true after a failed save, which brings the pad back under the
  // message.
  const mayChoose = useSignal(!own);
  const saving = useAction();
  const name = teacher.display_name;
  return (
    <Step title={`New PIN for ${name}`}>
      {mayChoose.value ? (
        <>
          {!own && <p>Hand the device to {name} to choose a new PIN.</p>}
          {DEMO_PIN !== '' && (
            <Alert data-testid="demo-pin-hint">
              Demo mode fills in {DEMO_PIN} on the lock screen. If you choose a different PIN, that
              automatic try will say “Wrong PIN”: then type your new PIN.
            </Alert>
          )}
          {saving.failure && <Alert tone="alert">{saving.failure}</Alert>}
          <ChoosePin
            label="Choose a new 6-digit PIN"
            autoFill={false}
            isSaving={saving.isBusy}
            onDone={pin => saving.run('save', async () => onEnd(await setNewPin(teacher, pin)))}
            onCancel={() => onEnd()}
          />
        </>
      ) : (
        <PinCheck
          label="First enter your current PIN"
          onAccepted={() => {
            mayChoose.value = true;
          }}
          onCancel={() => onEnd()}
        />
      )}
    </Step>
  );
}
