import { isTouchDevice } from '../../base/touch-device.ts';
import { usualStaffMode } from '../../rules/club/sessions/session-adults.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { StaffMode } from '../../rules/model/club-constants.ts';
import { getStore, type Store } from '../../store/store.ts';

/** For how many adults a session without a plan is, by the club's `sessions`. */
export async function loadStaffMode(
  sessions: readonly ClassSession[],
  store: Store = getStore(),
): Promise<StaffMode> {
  const [{ default_staff_mode }, teachers] = await Promise.all([
    store.getDevice(),
    store.listTeachersForLogin(),
  ]);
  return default_staff_mode ?? usualStaffMode(!isTouchDevice(), teachers, sessions);
}
