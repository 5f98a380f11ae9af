import { getStore } from '../../../store/store.ts';

const EXCHANGES: readonly string[] = ['EXPORT_QR', 'EXPORT_FILE', 'IMPORT_MERGE'];

/** Whether this device has ever sent its list to another one or merged results; a backup tells of none. */
export async function hasMetOtherDevices(): Promise<boolean> {
  return (await exchanges()).length > 0;
}

/** When the children's list last left this device: empty if never, null where it has met no other device. */
export async function listSentAt(): Promise<string | null> {
  const all = await exchanges();
  if (all.length === 0) return null;
  const sent = all.filter(
    ({ action, details }) => action !== 'IMPORT_MERGE' && details.kind === 'ROSTER',
  );
  return (
    sent
      .map(({ at }) => at)
      .sort()
      .at(-1) ?? ''
  );
}

async function exchanges() {
  const log = await getStore().auditLog();
  return log.filter(({ action, details }) => EXCHANGES.includes(action) && details.kind !== 'FULL');
}
