/*
 * Unlocks a vault in three ways: by setting up a new device, by checking a PIN, or by taking the
 * key of another window. Each way notes the vault's epoch, obtains the data key and passes both to
 * `keepKey`, which refuses them if the database was replaced in the meantime. A failure at any
 * earlier step throws before this call, so the vault keeps the state it had.
 */
import { newId } from '../base/ids.ts';
import { normalizeName } from '../rules/model/club-config.ts';
import type { DeviceRecord } from './device-record.ts';
import { StoreValidationError, WrongPinError } from './errors.ts';
import { MIN_ITERATIONS, newDataKey, unwrapDataKey } from './pin-key.ts';
import {
  checkPin,
  keyPlace,
  openTeacher,
  PIN,
  sealTeacher,
  type Teacher,
  type TeacherProfile,
  type TeacherRow,
  teacherFrom,
  teacherRow,
  validateTeacher,
} from './profiles.ts';
import { encryptRecord } from './record-cipher.ts';
import type { Vault } from './vault.ts';

export interface FirstSetup {
  readonly pin: string;
  readonly firstTeacher: TeacherProfile;
  readonly deviceName: string;
  readonly teacherId?: string;
}

export async function initDevice(vault: Vault, setup: FirstSetup): Promise<Teacher> {
  checkPin(setup.pin);
  validateTeacher(setup.firstTeacher);
  const name = normalizeName(setup.deviceName);
  if (name === '') throw new StoreValidationError('Device name is required.');
  // Spares the slow key work on a device that is already set up; the check inside the transaction
  // is the one that decides.
  if (await vault.isInitialized()) throw alreadySetUp();
  const { epoch } = vault;

  // Calibration can only raise the count: a result below `MIN_ITERATIONS` is replaced by that
  // minimum.
  const iterations = Math.max(MIN_ITERATIONS, await vault.calibrateKdf());
  const dek = await newDataKey();
  const now = vault.nowIso();
  const device: DeviceRecord = { device_id: newId(), name, last_form_used: null };
  const id = setup.teacherId ?? newId();
  // The same object is sealed into the row and used for the returned teacher, so the two agree
  // without decrypting the row again.
  const secrets = { roles: [...setup.firstTeacher.roles], created_at: now, updated_at: now };
  const row = await sealTeacher(dek, iterations, id, setup.firstTeacher, setup.pin, secrets);
  const enc = await encryptRecord(dek, { table: 'device', id: device.device_id }, device);

  await vault.change(
    ['meta', 'device', 'teachers'],
    async tx => {
      const meta = tx.objectStore('meta');
      // Another window may have finished its setup meanwhile; a second data key would lose its records.
      if (await meta.get('kdf')) throw alreadySetUp();
      // Later PIN checks must derive with this same count. The presence of this entry is also what
      // `isInitialized` tests.
      await meta.put({ key: 'kdf', value: { algorithm: 'PBKDF2-SHA256', iterations } });
      await meta.put({ key: 'device_id', value: device.device_id });
      await tx.objectStore('device').put({ id: device.device_id, enc });
      await tx.objectStore('teachers').put(row);
    },
    epoch,
  );
  const teacher = teacherFrom(row, secrets);
  // Comes after the commit, so a setup that fails or loses the race keeps no key.
  vault.keepKey(dek, teacher, epoch);
  return teacher;
}

/** The profile with the data key that the PIN opened, or null when it does not open it. */
export async function tryUnwrap(
  vault: Vault,
  teacherId: string,
  pin: string,
): Promise<{ row: TeacherRow; dek: CryptoKey } | null> {
  const { iterations } = await vault.kdf();
  const row = await teacherRow(vault, teacherId);
  // A malformed PIN is treated as a wrong one, without the cost of a key derivation.
  if (!PIN.test(pin)) return null;
  const dek = await unwrapDataKey(row.wrapped, pin, iterations, keyPlace(teacherId));
  return dek && { row, dek };
}

export async function unlock(vault: Vault, teacherId: string, pin: string): Promise<Teacher> {
  // Must come before the epoch is read. The first read may open the connection, and opening it
  // without a key raises the epoch, say from 0 to 1; `keepKey` would then refuse a correct PIN.
  await vault.kdf();
  const { epoch } = vault;
  const opened = await tryUnwrap(vault, teacherId, pin);
  if (!opened) throw new WrongPinError();
  const teacher = await openTeacher(opened.dek, opened.row);
  vault.keepKey(opened.dek, teacher, epoch);
  return teacher;
}

/** Takes over the data key of another window, once it has opened the adult's profile here. */
export async function adoptUnlock(
  vault: Vault,
  dek: CryptoKey,
  teacherId: string,
): Promise<Teacher> {
  const row = await teacherRow(vault, teacherId);
  // Read after the row for the same reason as in `unlock`: fetching the row may open the
  // connection and raise the epoch.
  const { epoch } = vault;
  const teacher = await openTeacher(dek, row);
  vault.keepKey(dek, teacher, epoch);
  return teacher;
}

function alreadySetUp(): StoreValidationError {
  return new StoreValidationError('This device is already set up.');
}
