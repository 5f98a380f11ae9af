import type { ComponentChildren } from 'preact';
import { loadClub } from '../../data/load-club.ts';
import { isSampleClub } from '../../rules/model/sample-club.ts';
import { DEMO_PIN } from '../../shell/build-settings.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';

/**
 * What to do where a device that was to join a club has another one. No laptop's children are to be erased
 * for it, and no demo is to take a real club in. `there` is the id of the other club, `children` the advice for a
 * device whose own club has children.
 */
export function OtherClubHint({
  there,
  children = isTouchDevice() && <MovedHint />,
}: {
  there: string;
  children?: ComponentChildren;
}) {
  const { cohort } = session;
  const { value: club } = useRecords(
    async () => cohort && loadClub(cohort.cohort_id, ['students']),
    [cohort],
  );
  if (isSampleClub(there)) {
    return <p data-testid="sample-hint">It is from the sample club, which is for practice.</p>;
  }
  const isSample = isSampleClub(cohort?.cohort_id);
  if (isSample ? DEMO_PIN !== '' : !club) return null;
  if (!isSample && club?.students.length) return <>{children}</>;
  return (
    <p data-testid="other-club-hint">
      {isSample
        ? 'This device still has the sample club. To join your own club, '
        : 'The club on this device has no children yet. If it was started by mistake, '}
      erase this device in{' '}
      <Link href={href('/settings/offline')}>Settings › Offline & storage</Link>. Then set it up
      again and choose “Import the list from another device”.
    </p>
  );
}

/** For a phone, which may hold results that nobody else has. */
export function MovedHint() {
  return (
    <p data-testid="moved-hint">
      Have you moved to another club, or only practised in this one? If this one has a laptop, first
      sync with it. Then erase this device in{' '}
      <Link href={href('/settings/offline')}>Settings › Offline & storage</Link>, and set it up
      again.
    </p>
  );
}

/** For a laptop on which somebody started the club anew, before its old backup was found. */
export function OldClubHint() {
  return (
    <p data-testid="old-club-hint">
      Is it your own club, and was this one started anew on a new laptop? The two can’t be joined.
      Set the app up in another browser on this laptop, such as Edge, and open the file there. Then
      go on with the club that has more records. The other one stays in its browser.
    </p>
  );
}
