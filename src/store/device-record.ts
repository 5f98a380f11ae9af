/*
 * Reads and changes the one record that describes this device, which is stored encrypted under the
 * device's id. An update reads the record, lays the new fields over it and writes it back within
 * one turn of the vault.
 */
import type { PlacementFormId, StaffMode } from '../rules/model/club-constants.ts';
import { NotInitializedError } from './errors.ts';
import { decryptRecord, encryptRecord, type Sealed } from './record-cipher.ts';
import type { Vault } from './vault.ts';

export interface DeviceRecord {
  readonly device_id: string;
  readonly name: string;
  readonly last_form_used: PlacementFormId | null;
  readonly default_staff_mode?: StaffMode;
  readonly home_daily_cap_min?: number;
  /**
   * The club that a backup brought whole onto this device: a phone then follows no laptop.
   */
  readonly restored_club?: string | null;
  readonly cloud_server?: string | null;
  readonly cloud_token?: string | null;
}

export interface DeviceRow {
  readonly id: string;
  readonly enc: Sealed;
}

export async function getDevice(vault: Vault): Promise<DeviceRecord> {
  const dek = vault.requireDek();
  const id = await vault.deviceId();
  const row = await vault.read(['device'], tx => tx.objectStore('device').get(id));
  if (!row) throw new NotInitializedError();
  return (await decryptRecord(dek, { table: 'device', id }, row.enc)) as DeviceRecord;
}

export function updateDevice(vault: Vault, fields: Partial<DeviceRecord>): Promise<DeviceRecord> {
  return vault.inTurn(async () => {
    const dek = vault.requireDek();
    const { epoch } = vault;
    const stored = await getDevice(vault);
    // device_id comes last so that fields can't move the record to another row, where getDevice
    // would not look. A field given as undefined still replaces the stored value.
    const device = { ...stored, ...fields, device_id: stored.device_id };
    // Encrypted before the transaction opens, since IndexedDB would close it during the wait.
    const enc = await encryptRecord(dek, { table: 'device', id: device.device_id }, device);
    const row = { id: device.device_id, enc };
    await vault.change(['device'], tx => tx.objectStore('device').put(row), epoch);
    return device;
  });
}
