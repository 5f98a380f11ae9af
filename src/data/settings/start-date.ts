import { nextStamp } from '../../base/stamps.ts';
import { startDateProblem } from '../../rules/club/sessions/start-date.ts';
import { weekOneMonday } from '../../rules/model/club-config.ts';
import type { StateOfClub } from '../../rules/sync/bundle/build-bundles.ts';
import { recountWeeks } from '../../rules/sync/merge/recount-weeks.ts';
import type { SettledMerge } from '../../rules/sync/merge/settle-merge.ts';
import { getStore, type Store } from '../../store/store.ts';
import { changeWholeClub } from '../sync/apply-merge.ts';
import { buildSyncPlan } from '../sync/build-sync-plan.ts';
import { readStoredState } from '../sync/cohort-state.ts';

/**
 * Corrects the date of week 1 and counts the weeks of all records again. Other devices do the same once they
 * hear of it. Gives what is wrong with the date; nothing is written then.
 */
export async function correctStartDate(
  clubId: string,
  date: string,
  store: Store = getStore(),
): Promise<string | null> {
  const { class_sessions } = await readStoredState(clubId, ['class_sessions'], store);
  const problem = startDateProblem(date, class_sessions);
  if (problem) return problem;
  const held = await store.cohorts.get(clubId);
  // A new stamp would undo what another device has corrected since.
  if (held && weekOneMonday(held.start_date) === weekOneMonday(date)) return null;
  await changeWholeClub(
    async () => clubId,
    async ({ cohort, ...lists }) => {
      if (!cohort) throw new Error('This club is no longer on this device.');
      const stored = { ...lists, cohort };
      return buildSyncPlan(stored, withStartDate(stored, date, store.nowIso()));
    },
    store,
  );
  return null;
}

/** The club from its new week 1 on. Every device counts the weeks again by itself: they need no new stamps. */
export function withStartDate(stored: StateOfClub, date: string, now: string): SettledMerge {
  const start_date_at = nextStamp(now, stored.cohort.start_date_at);
  const cohort = { ...stored.cohort, start_date: weekOneMonday(date), start_date_at };
  return {
    state: { ...stored, ...recountWeeks(stored, cohort), cohort },
    freshIds: new Set([cohort.cohort_id]),
  };
}
