import { session } from '../../shell/session/session.ts';
import { Alert } from '../../ui/status/Alert.tsx';

/** A lock or a reload leaves the page open, and its cards fall back to another season or lesson. */
export function LockedNote() {
  if (session.status !== 'locked') return null;
  return (
    <Alert tone="careful" data-testid="print-locked">
      This device is locked, so these may not be the cards for your club’s week. Unlock it: this
      page then opens again with the right ones. Or check the lesson code on each card.
    </Alert>
  );
}
