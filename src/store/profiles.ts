/*
 * Manages the adults who can open this device's store. Every profile row holds the same data key,
 * wrapped with that adult's own PIN, next to a plain name and seat and an encrypted part with
 * roles and times. Changes follow one path: take the key and epoch from the vault, check the
 * input, do the slow cryptography, and write in a short transaction. After a change to the
 * signed-in adult's own row, the vault is given the new profile, or locked if it was deleted.
 */
import { newId } from '../base/ids.ts';
import { normalizeName } from '../rules/model/club-config.ts';
import { SEATS, type Seat, STAFF_ROLES, type StaffRole } from '../rules/model/club-constants.ts';
import { StoreValidationError } from './errors.ts';
import { type WrappedKey, wrapDataKey } from './pin-key.ts';
import { decryptRecord, encryptRecord, type Sealed } from './record-cipher.ts';
import type { Vault } from './vault.ts';

/** What an adult types to make or change a profile. */
export interface TeacherProfile {
  readonly display_name: string;
  readonly seat: Seat | null;
  readonly roles: readonly StaffRole[];
}

/**
 * Joins the plain and the encrypted half of a row, so building one takes the data key.
 */
export interface Teacher extends TeacherProfile {
  readonly teacher_id: string;
  readonly pin_wrapped_dek: WrappedKey;
  readonly created_at: string;
  readonly updated_at: string;
}

/** What the lock screen may show before anyone has signed in. */
export interface LoginEntry {
  readonly teacher_id: string;
  readonly display_name: string;
  readonly seat: Seat | null;
}

/**
 * Name, seat and wrapped key are outside `enc` because they are needed before there is a data key
 * to decrypt with.
 */
export interface TeacherRow {
  readonly id: string;
  readonly display_name: string;
  readonly seat: Seat | null;
  readonly wrapped: WrappedKey;
  /** The `TeacherSecrets`. */
  readonly enc: Sealed;
}

interface TeacherSecrets {
  readonly roles: readonly StaffRole[];
  readonly created_at: string;
  readonly updated_at: string;
}

/**
 * Exactly six ASCII digits; digits of other scripts do not match.
 */
export const PIN = /^[0-9]{6}$/;

export async function listTeachersForLogin(vault: Vault): Promise<LoginEntry[]> {
  // Asks for no data key, so this works on a locked store.
  const rows = await vault.read(['teachers'], tx => tx.objectStore('teachers').getAll());
  return rows.map(({ id, display_name, seat }) => ({ teacher_id: id, display_name, seat }));
}

export async function listTeachers(vault: Vault): Promise<Teacher[]> {
  const dek = vault.requireDek();
  const rows = await vault.read(['teachers'], tx => tx.objectStore('teachers').getAll());
  return Promise.all(rows.map(row => openTeacher(dek, row)));
}

export async function addTeacher(
  vault: Vault,
  profile: TeacherProfile,
  pin: string,
  teacherId = newId(),
): Promise<Teacher> {
  const dek = vault.requireDek();
  // Taken together with the key, before the first await. It goes along with the write, so the
  // vault gets the epoch the key belongs to and not the one current when the slow work ends.
  const { epoch } = vault;
  checkPin(pin);
  validateTeacher(profile);
  const { iterations } = await vault.kdf();
  const now = vault.nowIso();
  const secrets = { roles: [...profile.roles], created_at: now, updated_at: now };
  // Sealed before the transaction opens: deriving a key from the PIN takes long enough for an idle
  // IndexedDB transaction to close.
  const row = await sealTeacher(dek, iterations, teacherId, profile, pin, secrets);
  // `add` rejects an id that exists already, where `put` would replace that adult's profile.
  await vault.change(['teachers'], tx => tx.objectStore('teachers').add(row), epoch);
  return teacherFrom(row, secrets);
}

export async function updateTeacher(
  vault: Vault,
  teacherId: string,
  profile: TeacherProfile,
): Promise<Teacher> {
  const dek = vault.requireDek();
  const { epoch } = vault;
  validateTeacher(profile);
  // Decrypted for the sake of `created_at`, which is in the encrypted part and would be lost when
  // that is written anew.
  const before = await openTeacher(dek, await teacherRow(vault, teacherId));
  const secrets = {
    roles: [...profile.roles],
    created_at: before.created_at,
    updated_at: vault.nowIso(),
  };
  const enc = await encryptRecord(dek, { table: 'teachers', id: teacherId }, secrets);
  // The new values are laid over the row as it is at the time of writing. The wrapped key comes
  // from there, so a PIN changed in the meantime survives.
  const row = await changeTeacherRow(vault, teacherId, epoch, stored => ({
    ...stored,
    display_name: normalizeName(profile.display_name),
    seat: profile.seat,
    enc,
  }));
  const teacher = teacherFrom(row, secrets);
  vault.followTeacher(teacher);
  return teacher;
}

export async function changePin(vault: Vault, teacherId: string, pin: string): Promise<void> {
  const dek = vault.requireDek();
  const { epoch } = vault;
  checkPin(pin);
  const { iterations } = await vault.kdf();
  // The data key stays the same and just gets a new wrapping, so no record has to be encrypted
  // again and the other adults' PINs go on working.
  const wrapped = await wrapDataKey(dek, pin, iterations, keyPlace(teacherId));
  await changeTeacherRow(vault, teacherId, epoch, stored => ({ ...stored, wrapped }));
  const current = vault.currentTeacher();
  // For another adult's PIN, the signed-in profile is left alone.
  if (current?.teacher_id === teacherId) {
    vault.followTeacher({ ...current, pin_wrapped_dek: wrapped });
  }
}

export async function deleteTeacher(vault: Vault, teacherId: string): Promise<void> {
  vault.requireDek();
  await vault.change(['teachers'], async tx => {
    const teachers = tx.objectStore('teachers');
    // An unknown id ends here, before the count; otherwise it would be reported as the last
    // teacher.
    if ((await teachers.getKey(teacherId)) === undefined) return;
    // Counted in the same transaction that deletes. Write transactions on one table run one after
    // the other, so two windows cannot each remove one of the last two profiles.
    if ((await teachers.count()) === 1) {
      throw new StoreValidationError('Cannot delete the last teacher on this device.');
    }
    await teachers.delete(teacherId);
  });
  // Reached only once the deletion has gone through. It also locks the store when the signed-in
  // adult's row had already gone.
  if (vault.currentTeacher()?.teacher_id === teacherId) vault.lock();
}

/**
 * Takes over what another window has changed in the signed-in adult's profile. False when it has
 * deleted the profile; the store stays open, so that the caller can still save what was typed.
 */
export async function rereadOwnProfile(vault: Vault): Promise<boolean> {
  const dek = vault.requireDek();
  const before = vault.currentTeacher();
  // With nobody signed in there is no profile that could have been deleted.
  if (!before) return true;
  const row = await vault.read(['teachers'], tx =>
    tx.objectStore('teachers').get(before.teacher_id),
  );
  // Stays undefined if the row is gone, which becomes the false at the end.
  const stored = row && (await openTeacher(dek, row));
  // A lock, an erase or a change in this window has overtaken the read.
  if (vault.currentTeacher() !== before) return true;
  // An unchanged stamp leaves the current profile object in place.
  if (stored && stored.updated_at !== before.updated_at) vault.followTeacher(stored);
  return stored !== undefined;
}

export function checkPin(pin: string): void {
  if (!PIN.test(pin)) throw new StoreValidationError('PIN must be exactly 6 digits.');
}

export function validateTeacher({ display_name, seat, roles }: TeacherProfile): void {
  // The type is checked first, so that normalizeName is not handed something other than text. A
  // name of nothing but blanks counts as missing.
  if (typeof display_name !== 'string' || normalizeName(display_name) === '') {
    throw new StoreValidationError('Teacher name is required.');
  }
  // Null is valid and means no seat.
  if (seat !== null && !SEATS.includes(seat)) {
    throw new StoreValidationError(`Unknown seat ${seat}.`);
  }
  if (roles.length === 0) throw new StoreValidationError('A teacher needs at least one role.');
  // A set drops repeats: TEACHER twice gives a size of 1 against a length of 2.
  if (new Set(roles).size < roles.length || !roles.every(role => STAFF_ROLES.includes(role))) {
    throw new StoreValidationError('Teacher roles must be distinct known roles.');
  }
}

/**
 * Needs no vault, only the key and settings, and does not check its input: validateTeacher and
 * checkPin have to come first, as in addTeacher.
 */
export async function sealTeacher(
  dek: CryptoKey,
  iterations: number,
  id: string,
  profile: TeacherProfile,
  pin: string,
  secrets: TeacherSecrets,
): Promise<TeacherRow> {
  return {
    id,
    display_name: normalizeName(profile.display_name),
    seat: profile.seat,
    wrapped: await wrapDataKey(dek, pin, iterations, keyPlace(id)),
    enc: await encryptRecord(dek, { table: 'teachers', id }, secrets),
  };
}

export async function openTeacher(dek: CryptoKey, row: TeacherRow): Promise<Teacher> {
  // Table and id must be the ones that sealTeacher and updateTeacher encrypted with.
  const secrets = await decryptRecord(dek, { table: 'teachers', id: row.id }, row.enc);
  // The cast is not checked at run time; it relies on those two functions writing this shape.
  return teacherFrom(row, secrets as TeacherSecrets);
}

export function teacherFrom(row: TeacherRow, secrets: TeacherSecrets): Teacher {
  return {
    teacher_id: row.id,
    seat: row.seat,
    roles: secrets.roles,
    display_name: row.display_name,
    pin_wrapped_dek: row.wrapped,
    created_at: secrets.created_at,
    updated_at: secrets.updated_at,
  };
}

export async function teacherRow(vault: Vault, id: string): Promise<TeacherRow> {
  const row = await vault.read(['teachers'], tx => tx.objectStore('teachers').get(id));
  // Throws instead of returning undefined, so callers can use the row directly.
  if (!row) throw noTeacher(id);
  return row;
}

/** Reads the row again inside the transaction: a profile deleted meanwhile stays deleted. */
function changeTeacherRow(
  vault: Vault,
  id: string,
  epoch: number,
  change: (stored: TeacherRow) => TeacherRow,
): Promise<TeacherRow> {
  return vault.change(
    ['teachers'],
    async tx => {
      const stored = await tx.objectStore('teachers').get(id);
      // Without this check, the put would bring a deleted profile back.
      if (!stored) throw noTeacher(id);
      const row = change(stored);
      await tx.objectStore('teachers').put(row);
      return row;
    },
    epoch,
  );
}

/** A wrapped key copied to another adult's profile does not open there. */
export function keyPlace(teacherId: string): string {
  // Part of the authenticated data of every wrapped key. If this text changed, the keys already
  // stored would no longer open, even with the right PIN.
  return `qv1:dek:${teacherId}`;
}

function noTeacher(id: string): StoreValidationError {
  return new StoreValidationError(`No teacher ${id} on this device.`);
}
