import {
  type DeviceInClub,
  isPhoneBeside,
  otherDeviceName,
} from '../../../shell/phones/other-device.ts';
import { Alert } from '../../../ui/status/Alert.tsx';

/** On a helper's phone: of two plans for a session the one that was changed last stays, without a question. */
export function SharedPlan({ device }: { device: DeviceInClub }) {
  if (!isPhoneBeside(device)) return null;
  return (
    <Alert data-testid="plan-shared">
      This is the plan for everybody. What you change here replaces it on {otherDeviceName()}, too,
      once your results are there.
    </Alert>
  );
}
