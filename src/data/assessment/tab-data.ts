import type { DeviceRecord } from '../../store/device-record.ts';
import type { Teacher } from '../../store/profiles.ts';
import { getStore } from '../../store/store.ts';
import { type ClubTable, type ClubTables, loadClub } from '../load-club.ts';

export type AssessTabData<T extends ClubTable> = ClubTables<T | 'students' | 'teams'> & {
  teachers: Teacher[];
  device: DeviceRecord;
};

/** What every assessment tab reads, and the further tables that this one shows. */
export async function loadTabData<const T extends ClubTable>(
  clubId: string,
  tables: readonly T[],
): Promise<AssessTabData<T>> {
  const store = getStore();
  const [club, teachers, device] = await Promise.all([
    loadClub(clubId, ['students', 'teams', ...tables]),
    store.listTeachers(),
    store.getDevice(),
  ]);
  return { ...club, teachers, device };
}
