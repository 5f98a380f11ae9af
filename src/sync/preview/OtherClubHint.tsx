import { loadClub } from '../../data/load-club.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';

/**
 * What to do where a device that was to join a club has started one of its own. Said only while that one
 * is empty: nobody is to erase children for it.
 */
export function OtherClubHint() {
  const { cohort } = session;
  const { value: club } = useRecords(
    async () => cohort && loadClub(cohort.cohort_id, ['students']),
    [cohort],
  );
  if (!club || club.students.length > 0) return null;
  return (
    <p data-testid="other-club-hint">
      The club on this device has no children yet. If it was started by mistake, erase this device
      in <Link href={href('/settings/offline')}>Settings › Offline & storage</Link>. Then set it up
      again and choose “Import the list from another device”.
    </p>
  );
}
