import { NotReadyPage } from '../../shell/routing/NotReadyPage.tsx';
import { session } from '../../shell/session/session.ts';
import { TodaySummary } from '../sessions/TodaySummary.tsx';

/** The start page: without a club it says how to get one. The club at a glance is still to come. */
export function Dashboard() {
  if (session.cohort) return <NotReadyPage />;
  return (
    <div class="page">
      <h1 class="visually-hidden">Dashboard</h1>
      <TodaySummary />
    </div>
  );
}
