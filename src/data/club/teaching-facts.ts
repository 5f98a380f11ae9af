/*
 * Gathers what decides the lessons of a session: the club's config, its sessions, the classes to
 * plan for, the staff mode and the teachers. The first reads run side by side, while the staff
 * mode has to wait for them, as it's worked out from the sessions.
 */
import { isTouchDevice } from '../../base/touch-device.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import type { TeachingFacts } from '../../rules/club/run/taught-lessons.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Store } from '../../store/store.ts';
import { loadClasses, loadClub } from '../load-club.ts';
import { loadStaffMode } from './staff-mode.ts';

/** What a session's lessons follow from. Null when the club is gone. */
export async function loadTeachingFacts(
  session: ClassSession,
  store: Store,
): Promise<TeachingFacts | null> {
  const [club, { classSessions }, children] = await Promise.all([
    store.cohorts.get(session.cohort_id),
    loadClub(session.cohort_id, ['classSessions'], store),
    loadClasses(session.cohort_id, store),
  ]);
  if (!club) return null;
  const staffMode = await loadStaffMode(classSessions, store);
  // On a touch device the teachers stay undefined, which is not the same as an empty list.
  const teachers = isTouchDevice() ? undefined : await store.listTeachersForLogin();
  const classes = planClassesOf(children);
  return { config: club.config, sessions: classSessions, classes, staffMode, teachers };
}
