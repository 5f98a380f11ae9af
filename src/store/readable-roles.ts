import type { Seat, StaffRole } from '../rules/model/club-constants.ts';
import { WrongPinError } from './errors.ts';
import { openTeacher } from './profiles.ts';
import { tryUnwrap } from './unlocking.ts';
import type { Vault } from './vault.ts';

export interface ReadableRoles {
  readonly teacher_id: string;
  readonly display_name: string;
  readonly seat: Seat | null;
  /** Null when the profile is damaged. */
  readonly roles: readonly StaffRole[] | null;
}

/** Every adult's roles as far as they can be read, on a device that cannot be unlocked. It stays locked. */
export async function readableRoles(
  vault: Vault,
  teacherId: string,
  pin: string,
): Promise<ReadableRoles[]> {
  const opened = await tryUnwrap(vault, teacherId, pin);
  if (!opened) throw new WrongPinError();
  const rows = await vault.read(['teachers'], tx => tx.objectStore('teachers').getAll());
  return Promise.all(
    rows.map(async row => {
      const teacher = await openTeacher(opened.dek, row).catch(() => null);
      const { id, display_name, seat } = row;
      return { teacher_id: id, display_name, seat, roles: teacher?.roles ?? null };
    }),
  );
}
