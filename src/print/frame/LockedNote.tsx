import { session } from '../../shell/session/session.ts';
import { Alert } from '../../ui/status/Alert.tsx';

/** A lock or a reload leaves the page open, and its cards fall back to another season or lesson. */
export function LockedNote() {
  if (session.status !== 'locked') return null;
  return (
    <Alert tone="careful" data-testid="print-locked">
      Unlock this device to see the cards for your club’s week.
    </Alert>
  );
}
