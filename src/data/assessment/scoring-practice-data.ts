import { localDate, nowIso } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { randomBytes } from '../../base/random-bytes.ts';
import type { IrrScoreCard } from '../../rules/assessment/practice/agreement.ts';
import { IRR_PRACTICE_V1 } from '../../rules/assessment/practice/built-in-script.ts';
import {
  type AddedCard,
  addIrrCard,
  freeRoomCode,
  type IrrRun,
  removeIrrCard,
  sortIrrRuns,
  withIrrResult,
} from '../../rules/assessment/practice/scoring-practice.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import { changeRecord } from '../../store/change-record.ts';
import { getStore, type Store } from '../../store/store.ts';

export async function listIrrRuns(clubId: string, store: Store = getStore()): Promise<IrrRun[]> {
  return sortIrrRuns(await store.irrRuns.query({ cohort_id: clubId }));
}

/** Compared anew: a result that an older version stored names the adults by their seats alone. */
export async function getIrrRun(id: string, store: Store = getStore()): Promise<IrrRun | null> {
  const run = await store.irrRuns.get(id);
  return run ? withIrrResult(run) : null;
}

/** The run that adults join with this code today. */
export async function todaysIrrRun(
  clubId: string,
  roomCode: string,
  store: Store = getStore(),
): Promise<IrrRun | null> {
  const runs = await runsOfToday(clubId, store);
  return runs.find(run => run.room_code === roomCode) ?? null;
}

/** Whether the scores of the run are taken on this device: of a copy that came here the other adults hear nothing. */
export async function isRunHere(run: IrrRun): Promise<boolean> {
  return run.device_id === (await getStore().deviceId());
}

function runsOfToday(clubId: string, store: Store): Promise<IrrRun[]> {
  return store.irrRuns.query({ cohort_id: clubId, run_date: localDate() });
}

/** In turn, so that two runs started at once never share a code. */
export function startIrrRun(
  club: Pick<Cohort, 'cohort_id'>,
  adult: { readonly seat: Seat | null },
  store: Store = getStore(),
): Promise<IrrRun> {
  return store.inTurn(async () => {
    const today = await runsOfToday(club.cohort_id, store);
    return store.irrRuns.put({
      irr_run_id: newId(),
      cohort_id: club.cohort_id,
      room_code: freeRoomCode(new Set(today.map(run => run.room_code)), randomBytes),
      run_date: localDate(),
      started_at: nowIso(),
      started_by_seat: adult.seat,
      device_id: await store.deviceId(),
      script_id: IRR_PRACTICE_V1.script_id,
      is_irr_practice: true,
      cards: [],
      result: null,
    });
  });
}

/** Adds the card to the run as it is stored now: another window may have added one meanwhile. */
export function saveIrrCard(
  run: Pick<IrrRun, 'irr_run_id'>,
  card: IrrScoreCard,
  store: Store = getStore(),
): Promise<AddedCard | { ok: false; error: 'RUN_GONE' }> {
  return store.inTurn(async () => {
    const current = await store.irrRuns.get(run.irr_run_id);
    if (!current) return { ok: false, error: 'RUN_GONE' };
    const added = addIrrCard(current, card);
    return added.ok ? { ...added, run: await store.irrRuns.put(added.run) } : added;
  });
}

/** Null when the run itself is gone. */
export function dropIrrCard(
  run: Pick<IrrRun, 'irr_run_id'>,
  rater: string,
  store: Store = getStore(),
): Promise<IrrRun | null> {
  return changeRecord(store, 'irrRuns', run.irr_run_id, current => removeIrrCard(current, rater));
}
