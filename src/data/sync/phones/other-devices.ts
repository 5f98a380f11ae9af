import { getStore } from '../../../store/store.ts';

const EXCHANGES: readonly string[] = ['EXPORT_QR', 'EXPORT_FILE', 'IMPORT_MERGE'];

/** Whether this device has ever sent its list to another one or merged results; a backup tells of none. */
export async function hasMetOtherDevices(): Promise<boolean> {
  const log = await getStore().auditLog();
  return log.some(({ action, details }) => EXCHANGES.includes(action) && details.kind !== 'FULL');
}
