import { firstTabWeek } from '../../rules/club/assess-tabs/tab-dates.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { DeviceRecord } from '../../store/device-record.ts';
import type { Teacher } from '../../store/profiles.ts';
import { getStore } from '../../store/store.ts';
import { type ClubTable, type ClubTables, loadClub, loadClubFromWeek } from '../load-club.ts';

export type AssessTabData<T extends ClubTable> = ClubTables<T | 'students' | 'teams'> & {
  teachers: Teacher[];
  device: DeviceRecord;
};

/**
 * What every assessment tab reads, and the further tables that this one shows. Of the class sessions
 * it is only the recent and the coming ones: a tab asks them for nothing but its week and today's.
 */
export async function loadTabData<const T extends ClubTable>(
  { cohort_id, start_date }: Cohort,
  today: string,
  tables: readonly T[],
): Promise<AssessTabData<T>> {
  const store = getStore();
  const whole = tables.filter(table => table !== 'classSessions');
  const recent = tables.filter(table => table === 'classSessions') as 'classSessions'[];
  const [club, sessions, teachers, device] = await Promise.all([
    loadClub(cohort_id, ['students', 'teams', ...whole]),
    loadClubFromWeek(cohort_id, recent, firstTabWeek(today, start_date)),
    store.listTeachers(),
    store.getDevice(),
  ]);
  return { ...club, ...sessions, teachers, device };
}
