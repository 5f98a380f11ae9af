import { loadDeviceFacts } from '../../../data/this-device.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import { isTouchDevice } from '../../../shell/device.ts';
import {
  deviceInClub,
  isPhoneBeside,
  otherDeviceName,
} from '../../../shell/phones/other-device.ts';
import { session as signedIn } from '../../../shell/session/session.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { Alert } from '../../../ui/status/Alert.tsx';

/** On a helper's phone: of two plans for a session the one that was changed last stays, without a question. */
export function SharedPlan({ sessions }: { sessions: readonly ClassSession[] }) {
  const { value: facts } = useRecords(async () => (isTouchDevice() ? loadDeviceFacts() : null), []);
  const { cohort } = signedIn;
  if (!facts || !cohort || !isPhoneBeside(deviceInClub(cohort, { ...facts, sessions }))) {
    return null;
  }
  return (
    <Alert data-testid="plan-shared">
      This is the plan for everybody. What you change here replaces it on {otherDeviceName()}, too,
      once your results are there.
    </Alert>
  );
}
