/*
 * Gathers a club's stored records into one state object, keyed by list name. loadCohortState asks
 * readStoredState for all lists and falls back to the caller's club; readStoredState finds the
 * table of each list through TABLE_OF_LIST and reads them side by side with the club's row and its
 * tombstones.
 */
import type { Cohort } from '../../rules/model/club-config.ts';
import type { StateOfClub } from '../../rules/sync/bundle/build-bundles.ts';
import {
  type CohortState,
  EMPTY_STATE,
  LIST_NAMES,
  type ListName,
} from '../../rules/sync/cohort-state.ts';
import { getStore, type Store } from '../../store/store.ts';
import type { ClubTable } from '../load-club.ts';

export const TABLE_OF_LIST: Readonly<Record<ListName, ClubTable>> = {
  students: 'students',
  assessments: 'assessments',
  class_sessions: 'classSessions',
  vrnh_forms: 'vrnhForms',
  irr_runs: 'irrRuns',
  quiz_attempts: 'quizAttempts',
  bank_books: 'bankBooks',
  book_loans: 'bookLoans',
  teams: 'teams',
  diagnostics: 'diagnostics',
  next_step_plans: 'nextStepPlans',
  live_observations: 'liveObservations',
  home_links: 'homeLinks',
  home_sync_reports: 'homeSyncReports',
};

/** Every synced record of the club; the empty state for a device without one. */
export function loadCohortState(club: Cohort, store?: Store): Promise<StateOfClub>;
export function loadCohortState(club: Cohort | null, store?: Store): Promise<CohortState>;
export async function loadCohortState(
  club: Cohort | null,
  store: Store = getStore(),
): Promise<CohortState> {
  if (!club) return EMPTY_STATE;
  const state = await readStoredState(club.cohort_id, LIST_NAMES, store);
  // A club without a row in the store keeps the one passed in, so the first overload can promise a
  // state with a club.
  return { ...state, cohort: state.cohort ?? club };
}

/** The club exactly as it is stored. Lists that are not asked for are not read, and are empty. */
export async function readStoredState(
  cohort_id: string,
  lists: readonly ListName[],
  store: Store,
): Promise<CohortState> {
  const read = async (list: ListName) => [
    list,
    await store.queryRecords(TABLE_OF_LIST[list], { cohort_id }),
  ];
  const [cohort = null, tombstones, session_tombstones, records] = await Promise.all([
    store.cohorts.get(cohort_id),
    store.tombstones(cohort_id),
    store.sessionTombstones(cohort_id),
    Promise.all(lists.map(read)),
  ]);
  // The order counts: lists that were read replace the empty ones of EMPTY_STATE. Spread last, it
  // would wipe them out again.
  return { ...EMPTY_STATE, ...Object.fromEntries(records), cohort, tombstones, session_tombstones };
}
