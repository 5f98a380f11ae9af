import { localDate } from '../../base/dates.ts';
import { tabWeek } from '../../rules/club/assess-tabs/tab-dates.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { loadClub } from '../load-club.ts';

/** What is printed on a Sunday is for the session to come, not for the week that ends that day. */
export async function comingWeek({ cohort_id, start_date }: Cohort): Promise<number> {
  const { classSessions } = await loadClub(cohort_id, ['classSessions']);
  return tabWeek(classSessions, localDate(), start_date);
}
