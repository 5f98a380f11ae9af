import {
  type Cohort,
  defaultClubConfig,
  normalizeName,
  weekOneMonday,
} from '../../rules/model/club-config.ts';
import { getStore } from '../../store/store.ts';

/** Stores a new club with the default settings, from a form that has passed `checkClubForm`. */
export async function createClub(
  identity: Pick<Cohort, 'cohort_id' | 'transfer_secret'>,
  form: Pick<Cohort, 'name' | 'start_date'>,
): Promise<Cohort> {
  const store = getStore();
  return store.cohorts.put({
    ...identity,
    name: normalizeName(form.name),
    start_date: weekOneMonday(form.start_date),
    config: defaultClubConfig(),
    created_at: store.nowIso(),
    created_by_device: await store.deviceId(),
  });
}
