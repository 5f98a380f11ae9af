/*
 * Draws the two tabs that link a child's record and profile pages, both with the same child id in
 * the address.
 */
import { TabBar } from '../shell/frame/TabBar.tsx';
import { href } from '../shell/routing/router.ts';

interface Props {
  childId: string;
  /**
   * These values are the ids of the entries below, so a further tab has to be added in both
   * places.
   */
  active: 'record' | 'profile';
}

/** Between what a child has learnt and the child's details. */
export function ProfileTabs({ childId: id, active }: Props) {
  return (
    <div class="no-print">
      <TabBar
        label="Record and profile"
        testid="profile-tabs"
        current={active}
        entries={[
          {
            id: 'record',
            label: 'Record',
            href: href('/student/record', { id }),
            testid: 'tab-record',
          },
          {
            id: 'profile',
            label: 'Profile',
            href: href('/student', { id }),
            testid: 'tab-profile',
          },
        ]}
      />
    </div>
  );
}
