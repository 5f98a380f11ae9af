import { mySeat } from '../../rules/club/sessions/session-adults.ts';
import { todaysSession } from '../../rules/club/sessions/session-days.ts';
import type { PlacementFormId } from '../../rules/model/club-constants.ts';
import type { DeviceRecord } from '../../store/device-record.ts';
import type { Teacher } from '../../store/profiles.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

/** What a new assessment takes from the device that it is run on. */
export function loadRunDevice(): Promise<Pick<DeviceRecord, 'device_id' | 'last_form_used'>> {
  return getStore().getDevice();
}

/**
 * The adult as a result names them: whoever only stands in has the seat of its session, else of the day's. Never
 * fails: the run does not need it.
 */
export async function assessorOn(
  { class_session_id, today }: { class_session_id: string | null; today: string },
  cohortId: string,
  teacher: Teacher,
): Promise<Teacher> {
  if (teacher.seat) return teacher;
  try {
    const [{ classSessions }, teachers] = await Promise.all([
      loadClub(cohortId, ['classSessions']),
      getStore().listTeachersForLogin(),
    ]);
    const session =
      classSessions.find(held => held.class_session_id === class_session_id) ??
      todaysSession(classSessions, today);
    const seat = session ? mySeat(session, teachers, teacher) : null;
    return { ...teacher, seat };
  } catch (error) {
    console.error('Could not read who sits where', error);
    return teacher;
  }
}

/** The next child on this device starts with the other form. Never fails: the run does not need it. */
export async function rememberPlacementForm(form: PlacementFormId): Promise<void> {
  try {
    await getStore().updateDevice({ last_form_used: form });
  } catch (error) {
    console.error('Could not keep the last form', error);
  }
}
