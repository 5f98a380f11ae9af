import { useEffect, useMemo } from 'preact/hooks';
import { homeStore } from '../../data/home/home-store.ts';
import type { HomePlan } from '../../rules/home/home-payload.ts';
import { replaceRoute } from '../../shell/routing/router.ts';
import { PageRecords } from '../../shell/use-records.ts';

/** Reads what a page shows of the current plan. A phone without a plan goes to the entry page. */
export function usePlanPage<T>(load: (plan: HomePlan) => Promise<T>): PageRecords<T | null> {
  const records = useMemo(
    () =>
      new PageRecords(async () => {
        const plan = await homeStore.currentPlan();
        return plan && load(plan);
      }),
    [],
  );
  const hasNoPlan = records.value === null;
  useEffect(() => void records.read(), []);
  useEffect(() => {
    if (hasNoPlan) replaceRoute('/home');
  }, [hasNoPlan]);
  return records;
}
