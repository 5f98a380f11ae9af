import { defaultStaffMode, homeDailyCap } from '../../rules/model/device-defaults.ts';
import type { DeviceRecord } from '../../store/device-record.ts';
import { getStore } from '../../store/store.ts';

export type DeviceDefaults = Required<
  Pick<DeviceRecord, 'default_staff_mode' | 'home_daily_cap_min'>
>;

export async function loadDeviceDefaults(): Promise<DeviceDefaults> {
  const device = await getStore().getDevice();
  return { default_staff_mode: defaultStaffMode(device), home_daily_cap_min: homeDailyCap(device) };
}

export async function saveDeviceDefaults(change: Partial<DeviceDefaults>): Promise<void> {
  await getStore().updateDevice(change);
}
