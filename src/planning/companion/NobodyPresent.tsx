import { GetTheList } from '../../shell/phones/NewerList.tsx';
import { otherDeviceName } from '../../shell/phones/other-device.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import type { ScorePanelProps } from './score-panel.ts';

/** Why there is no child to score. */
export function NobodyPresent({
  sessionId,
  listed,
  isCheckInElsewhere,
}: Pick<ScorePanelProps, 'sessionId' | 'listed' | 'isCheckInElsewhere'>) {
  const checkIn = href('/checkin', { id: sessionId });
  if (!isCheckInElsewhere) {
    return (
      <p data-testid="nobody-present">
        No one in {listed} is marked present yet. <Link href={checkIn}>Take attendance</Link>
      </p>
    );
  }
  const other = otherDeviceName();
  return (
    <Alert tone="careful" actions={<GetTheList />} data-testid="nobody-present">
      The check-in on {other} is not on this device yet. Get {other}’s list first. Is {other} off,
      or did nobody check in there? <Link href={checkIn}>Take attendance</Link>
    </Alert>
  );
}
