import type { StaffRole } from '../rules/model/club-constants.ts';
import { session } from '../shell/session/session.ts';
import { getStore } from '../store/store.ts';
import { aClub } from './club/club.ts';
import { TEST_PIN } from './memory-store.ts';

/** Sets this browser up anew with one club and signs an adult with these roles in. */
export async function signInAs(...roles: StaffRole[]): Promise<void> {
  await startAnew('Ngozi', roles);
  await getStore().cohorts.put(aClub());
  await session.refreshCohort();
  session.finishSetup();
  // Tests move the clock by months, at which a window that nobody touches would lock.
  session.holdIdleLock(Number.MAX_SAFE_INTEGER);
}

/** Sets this browser up anew for one adult, without a club. */
export async function setUpDevice(adult: string, ...roles: StaffRole[]): Promise<void> {
  await startAnew(adult, roles);
  session.finishSetup();
}

async function startAnew(display_name: string, roles: StaffRole[]): Promise<void> {
  await session.wipe();
  const firstTeacher = { display_name, seat: 'T1' as const, roles };
  await session.initDevice({ deviceName: 'Test laptop', firstTeacher, pin: TEST_PIN });
}

/** Locks the device and signs another adult in; gives the way back to the first. */
export async function handOver(...roles: StaffRole[]): Promise<() => Promise<void>> {
  const first = session.teacher!.teacher_id;
  const next = await getStore().addTeacher({ display_name: 'Obi', seat: 'T2', roles }, TEST_PIN);
  const change = async (teacherId: string) => {
    await session.lock();
    await session.unlock(teacherId, TEST_PIN);
  };
  await change(next.teacher_id);
  return () => change(first);
}
