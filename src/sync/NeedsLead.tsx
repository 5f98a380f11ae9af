import { isTouchDevice } from '../shell/device.ts';
import { Link } from '../shell/routing/Link.tsx';
import { href } from '../shell/routing/router.ts';
import { session } from '../shell/session/session.ts';
import { Alert } from '../ui/status/Alert.tsx';

/** Before anything is carried over: a phone whose codes were all read would take its results for sent. */
export function NeedsLead() {
  if (session.can('bundle.merge_results')) return null;
  return (
    <Alert tone="info" data-testid="import-needs-lead">
      You can take in a children’s list here. Results and backups need a lead teacher
      {session.cohort ? ': leave them on the other device until then.' : '.'}
      <BecomeLead />
    </Alert>
  );
}

/** Whoever brings a lost club back may be the only adult of the device. On a phone most adults lead nothing. */
export function BecomeLead() {
  if (!session.can('teachers.manage') || (session.cohort && isTouchDevice())) return null;
  return (
    <p>
      {session.cohort ? 'Do you lead the club now?' : 'Is it your club’s backup?'} First tick “Lead
      teacher” in your profile:{' '}
      <Link href={href('/settings/teachers', { next: 'import' })}>Settings › Teachers</Link>
    </p>
  );
}
