/*
 * Reads and changes the defaults of this device. Loading combines the device record with the staff
 * mode, which has a loader of its own, and fills both fields; saving passes on just the fields it
 * is given.
 */
import { homeDailyCap } from '../../rules/model/device-defaults.ts';
import type { DeviceRecord } from '../../store/device-record.ts';
import { getStore } from '../../store/store.ts';
import { loadStaffMode } from '../club/staff-mode.ts';

export type DeviceDefaults = Required<
  Pick<DeviceRecord, 'default_staff_mode' | 'home_daily_cap_min'>
>;

export async function loadDeviceDefaults(): Promise<DeviceDefaults> {
  const [device, default_staff_mode] = await Promise.all([
    getStore().getDevice(),
    loadStaffMode([]),
  ]);
  // The cap goes through homeDailyCap instead of being read straight from the record, so callers
  // get a number to work with in either case.
  return { default_staff_mode, home_daily_cap_min: homeDailyCap(device) };
}

export async function saveDeviceDefaults(change: Partial<DeviceDefaults>): Promise<void> {
  await getStore().updateDevice(change);
}
