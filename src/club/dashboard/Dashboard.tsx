import { localDate } from '../../base/dates.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { session } from '../../shell/session/session.ts';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { TodaySummary } from '../sessions/TodaySummary.tsx';
import { ClubAtAGlance } from './ClubAtAGlance.tsx';
import { useDashboardRecords } from './use-dashboard-records.ts';

/** The start page: the club at a glance, or how to get one onto the device. */
export function Dashboard() {
  const { cohort } = session;
  return (
    <div class="page">
      <h1 class="visually-hidden">Dashboard</h1>
      {cohort ? <ClubDashboard key={cohort.cohort_id} club={cohort} /> : <TodaySummary />}
    </div>
  );
}

function ClubDashboard({ club }: { club: Cohort }) {
  // With each reading: the date may be set right, or midnight pass, while the page is open.
  const today = localDate();
  const records = useDashboardRecords(club, today);
  return (
    <Loaded records={records} what="this device">
      {data => <ClubAtAGlance club={club} today={today} data={data} records={records} />}
    </Loaded>
  );
}
