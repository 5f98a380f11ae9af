import type { Seat } from '../../rules/model/club-constants.ts';
import { getStore } from '../../store/store.ts';
import { isTouchDevice } from '../device.ts';
import { session } from '../session/session.ts';

/** Nobody knows yet where the owner of a phone sits when it is set up. */
export async function seatOwner(seat: Seat): Promise<void> {
  const owner = session.teacher;
  if (!owner || owner.seat || !isTouchDevice()) return;
  const { teacher_id, display_name, roles } = owner;
  await getStore().updateTeacher(teacher_id, { display_name, roles, seat });
  session.syncTeacher();
}
