import { usualStaffMode } from '../../rules/club/sessions/session-adults.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { StaffMode } from '../../rules/model/club-constants.ts';
import { defaultStaffMode } from '../../rules/model/device-defaults.ts';
import { mayTeach } from '../../rules/model/teacher-list.ts';
import { getStore, type Store } from '../../store/store.ts';

/** For how many adults this device plans the session; nothing when that can't be read. */
export async function loadStaffMode(
  session: ClassSession | null,
  sessions: readonly ClassSession[],
  store: Store = getStore(),
): Promise<StaffMode | undefined> {
  try {
    const [device, teachers] = await Promise.all([
      store.getDevice(),
      session ? teachingAdults(store) : [],
    ]);
    const staffMode = usualStaffMode(session, sessions, teachers, defaultStaffMode(device));
    return staffMode === '2_ADULTS' ? staffMode : undefined;
  } catch {
    return undefined;
  }
}

/** Everybody, where a profile can't be read. */
async function teachingAdults(store: Store) {
  const teachers = await store.listTeachers().catch(() => null);
  return teachers?.filter(mayTeach) ?? store.listTeachersForLogin();
}
