import { useState } from 'preact/hooks';
import { NotReadyPage } from '../shell/routing/NotReadyPage.tsx';
import { openRoute, router } from '../shell/routing/router.ts';
import { session } from '../shell/session/session.ts';
import { ClubForm } from '../shell/setup/ClubForm.tsx';
import { Card } from '../ui/Card.tsx';
import { PageHeader } from '../ui/PageHeader.tsx';

const CLUB_TABS = new Set(['/settings', '/settings/cohort']);

/** On a device without a club, an admin makes one here. The settings themselves are still to come. */
export function Settings() {
  // Decided once: the new club's transfer code is shown after the club is there.
  const [isWithoutClub] = useState(() => session.cohort === null);
  const makesClub = isWithoutClub && session.can('cohort.configure');
  if (!makesClub || !CLUB_TABS.has(router.path)) return <NotReadyPage />;
  return (
    <div class="page">
      <PageHeader title="Settings" underTabs />
      <Card class="form" title="Club">
        {!session.cohort && (
          <p>
            There is no club on this device yet. Create one, or import the children's list from
            another device.
          </p>
        )}
        <ClubForm onDone={() => openRoute('/students')} />
      </Card>
    </div>
  );
}
