import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import type { DashboardData, DashboardExtras } from '../../rules/dashboard/dashboard-data.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { afterPaint } from '../../ui/after-paint.ts';

const NO_RESULTS = { students: [], rows: [], hasEvidence: false };
const NO_CHILDREN: DashboardExtras = {
  matrix: NO_RESULTS,
  catchUpGroups: 0,
};

/** The slower figures, read once the records are drawn. Those of the last reading stay until then. */
export function useExtras(cohort: Cohort, data: DashboardData, today: string) {
  const extras = useSignal<DashboardExtras | null>(null);
  const hasChildren = data.students.some(child => child.active);

  // Every reading brings a new list of sessions; a contact mark or a plan leaves it as it is.
  useEffect(() => {
    if (!hasChildren) return;
    let isNewest = true;
    afterPaint()
      .then(() => import('../../data/club/dashboard-extras.ts'))
      .then(({ loadDashboardExtras }) =>
        isNewest ? loadDashboardExtras({ cohort, data, today }) : null,
      )
      .catch((error: unknown) => ({
        matrix: null,
        catchUpGroups: null,
        failure: messageOf(error),
      }))
      .then(read => {
        if (isNewest) extras.value = read;
      });
    return () => {
      isNewest = false;
    };
  }, [data.sessions]);

  return hasChildren ? extras.value : NO_CHILDREN;
}
