import { isTouchDevice } from '../shell/device.ts';
import { Link } from '../shell/routing/Link.tsx';
import { href } from '../shell/routing/router.ts';
import { session } from '../shell/session/session.ts';
import { Alert } from '../ui/status/Alert.tsx';

/** Before codes are read: the other device would then take its results for sent. */
export function NeedsLead() {
  if (!session.cohort || session.can('bundle.merge_results')) return null;
  return (
    <Alert tone="info" data-testid="import-needs-lead">
      You can scan a children’s list here. Only a lead teacher can take in results.
      <BecomeLead />
    </Alert>
  );
}

/** Whoever brings a lost club back may be the only adult of the device. On a phone most adults lead nothing. */
export function BecomeLead() {
  if (!session.can('teachers.manage') || (session.cohort && isTouchDevice())) return null;
  return (
    <p>
      {session.cohort ? 'Do you lead the club now?' : 'Is it your club’s backup?'} <TickLead />
    </p>
  );
}

export function TickLead() {
  return (
    <>
      First tick “Lead teacher” in your profile:{' '}
      <Link href={href('/settings/teachers', { next: 'import' })}>Settings › Teachers</Link>
    </>
  );
}
