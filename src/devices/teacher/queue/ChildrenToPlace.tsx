import { neverPlaced } from '../../../rules/assessment/hub/assessment-blocks.ts';
import { presentChildren } from '../../../rules/assessment/queue/present-children.ts';
import { deviceInClub, followsAnotherDevice } from '../../../shell/phones/other-device.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import type { TabProps } from '../use-phone-records.ts';

/** Leads to the children who have come and have no level yet. */
export function ChildrenToPlace({ club, classSession, data }: Omit<TabProps, 'records'>) {
  const count = neverPlaced(presentChildren(classSession, data.students)).length;
  if (count === 0) return null;
  // Another adult may have placed them since the list came.
  const mayBePlaced = followsAnotherDevice(deviceInClub(club, data));
  return (
    <p data-testid="queue-to-place">
      {mayBePlaced ? 'New children with no result on this device' : 'New children to place'}:{' '}
      {count}.{' '}
      <Link href={href('/assessment', { session: classSession.class_session_id })}>To assess</Link>
    </p>
  );
}
