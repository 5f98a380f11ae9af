import type { PlacementFormId } from '../../rules/model/club-constants.ts';
import type { DeviceRecord } from '../../store/device-record.ts';
import { getStore } from '../../store/store.ts';

/** What a new assessment takes from the device that it is run on. */
export function loadRunDevice(): Promise<Pick<DeviceRecord, 'device_id' | 'last_form_used'>> {
  return getStore().getDevice();
}

/** The next child on this device starts with the other form. Never fails: the run does not need it. */
export async function rememberPlacementForm(form: PlacementFormId): Promise<void> {
  try {
    await getStore().updateDevice({ last_form_used: form });
  } catch (error) {
    console.error('Could not keep the last form', error);
  }
}
