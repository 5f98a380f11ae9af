import type { Seat } from '../../rules/model/club-constants.ts';
import { getStore } from '../../store/store.ts';
import { isTouchDevice } from '../device.ts';
import { session } from '../session/session.ts';

/**
 * The lead teacher sets up the club's laptop. A phone joins later and can be any adult's, so that it must
 * not put its owner in the lead teacher's seat.
 */
export function seatAtSetup(): Seat | null {
  return isTouchDevice() ? null : 'T1';
}

/** Once the club is known, its owner sits where they always do, unless another seat was chosen on this device. */
export async function seatOwner(seat: Seat): Promise<void> {
  const owner = session.teacher;
  if (!owner || owner.seat !== seatAtSetup() || owner.seat === seat) return;
  const { teacher_id, display_name, roles } = owner;
  const store = getStore();
  const teachers = await store.listTeachersForLogin();
  if (teachers.some(teacher => teacher.seat === seat)) return;
  await store.updateTeacher(teacher_id, { display_name, roles, seat });
  session.syncTeacher();
}
