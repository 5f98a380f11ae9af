import { session } from '../../shell/session/session.ts';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { ClubSessions } from './ClubSessions.tsx';
import { TodaySummary } from './TodaySummary.tsx';

export function SessionsPage() {
  const { cohort } = session;
  if (cohort) return <ClubSessions key={cohort.cohort_id} club={cohort} />;
  return (
    <div class="page">
      <PageHeader title="Sessions" underTabs />
      <TodaySummary />
    </div>
  );
}
