import type { SyncBundle } from '../../../rules/sync/bundle/sync-bundle.ts';
import { incomingLists } from '../../../rules/sync/merge/merge-lists.ts';
import { getStore } from '../../../store/store.ts';
import { RESTORED_WITH_PHONES } from './other-devices.ts';

/**
 * A backup brings no activity log: whether its club has phones, the devices tell that have made its records. Never
 * fails: the records are stored.
 */
export async function notePhonesOfBackup(bundle: SyncBundle): Promise<void> {
  const { assessments, diagnostics, live_observations, class_sessions } = incomingLists(bundle);
  const laptops = [bundle.from_device, bundle.cohort?.created_by_device];
  const devices = [
    ...[...assessments, ...diagnostics, ...live_observations].map(({ device_id }) => device_id),
    ...class_sessions.flatMap(held => held.attendance_records.map(mark => mark.updated_by_device)),
  ];
  if (devices.every(id => laptops.includes(id))) return;
  try {
    await getStore().setMeta(RESTORED_WITH_PHONES, true);
  } catch (error) {
    console.error('Could not note that the club has phones', error);
  }
}
