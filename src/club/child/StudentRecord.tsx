import { NotReadyPage } from '../../shell/routing/NotReadyPage.tsx';
import { router } from '../../shell/routing/router.ts';
import { ProfileTabs } from './ProfileTabs.tsx';

/** What a child has learnt is still to come; from here the child's profile is one tap away. */
export function StudentRecord() {
  return (
    <div class="page">
      <ProfileTabs childId={router.query.get('id') ?? ''} active="record" />
      <NotReadyPage />
    </div>
  );
}
