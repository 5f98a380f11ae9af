import type { StaffRole } from '../rules/model/club-constants.ts';
import { session } from '../shell/session/session.ts';
import { getStore } from '../store/store.ts';
import { aClub } from './club/club.ts';
import { TEST_PIN } from './memory-store.ts';

/** Sets this browser up anew with one club and signs an adult with these roles in. */
export async function signInAs(...roles: StaffRole[]): Promise<void> {
  await session.wipe();
  await session.initDevice({
    deviceName: 'Test laptop',
    firstTeacher: { display_name: 'Ngozi', seat: 'T1', roles },
    pin: TEST_PIN,
  });
  await getStore().cohorts.put(aClub());
  await session.refreshCohort();
  session.finishSetup();
}
