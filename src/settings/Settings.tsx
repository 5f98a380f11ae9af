/*
 * Picks one settings tab from the address and shows it, or a refusal if the signed-in person lacks
 * the permission for it. The path decides first, then the query, and the general tab takes
 * whatever is left. The tab is worked out on each render and kept nowhere, so the address stays
 * the single source.
 */
import { useState } from 'preact/hooks';
import { router } from '../shell/routing/router.ts';
import type { Permission } from '../shell/session/roles.ts';
import { session } from '../shell/session/session.ts';
import { PageHeader } from '../ui/layout/PageHeader.tsx';
import { ActivityLogPanel } from './audit/ActivityLogPanel.tsx';
import { ClubSettingsForm } from './club/ClubSettingsForm.tsx';
import { GeneralTab } from './general/GeneralTab.tsx';
import { OfflineTab } from './offline/OfflineTab.tsx';
import { usePackageCheck } from './offline/package/use-package-check.ts';
import { RecordingsTab } from './recordings/RecordingsTab.tsx';
import { TeacherProfiles } from './teachers/TeacherProfiles.tsx';

type Tab = 'general' | 'cohort' | 'teachers' | 'offline' | 'recordings' | 'audit';

const TABS: Readonly<Record<string, Tab>> = {
  '/settings/cohort': 'cohort',
  '/settings/teachers': 'teachers',
  '/settings/offline': 'offline',
  '/settings/recordings': 'recordings',
  '/settings/audit': 'audit',
};

/**
 * A tab without an entry here asks for no permission; the check is made on each render, before the
 * tab is mounted.
 */
const NEEDS: Readonly<Partial<Record<Tab, readonly [Permission, refusal: string]>>> = {
  cohort: ['cohort.configure', 'Only an admin can change the club settings.'],
  teachers: ['teachers.manage', 'Only an admin can manage teachers.'],
  audit: ['audit.view', 'Only an admin can see the audit log.'],
};

export function Settings() {
  // The query counts only for a path that is not listed in `TABS`.
  const tab = TABS[router.path] ?? (router.query.get('section') === 'waves' ? 'cohort' : 'general');
  // Decided once: the new club's transfer code is shown after the club is there.
  const [clubFirst] = useState(() => session.cohort === null && session.can('cohort.configure'));
  // Called whichever tab is open, because hooks must run in the same order each time; the argument
  // tells it whether the offline tab is showing.
  const check = usePackageCheck(tab === 'offline');
  const needs = NEEDS[tab];
  // These are only descriptions of elements. The one placed in the page below is mounted; the
  // others neither render nor load anything.
  const tabs = {
    general: <GeneralTab clubFirst={clubFirst} />,
    cohort: <ClubSettingsForm />,
    teachers: <TeacherProfiles />,
    offline: <OfflineTab check={check} />,
    recordings: <RecordingsTab />,
    audit: <ActivityLogPanel />,
  };
  return (
    <div class="page page-cards" data-testid="settings-page" data-tab={tab}>
      <PageHeader title="Settings" underTabs />
      {needs && !session.can(needs[0]) ? <p>{needs[1]}</p> : tabs[tab]}
    </div>
  );
}
