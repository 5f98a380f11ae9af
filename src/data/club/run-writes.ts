import type { ClassSession } from '../../rules/model/class-session.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { updateSession } from './update-session.ts';

/** A screen's first picture does without these rules. Fetched ahead, no move waits for them either. */
export const fetchTeachingRules = () => import('./taught-lessons.ts');

/**
 * Starts, moves or ends a session. Every such change goes through here, so that the plan says what was
 * taught and the classes go on from there.
 */
export async function updateRun(
  sessionId: string,
  change: (session: ClassSession) => ClassSession,
  store: Store = getStore(),
): Promise<ClassSession | null> {
  // The class must not wait for this: should it fail, the next move tries again.
  const teach = await fetchTeachingRules()
    .then(({ loadTeaching }) => loadTeaching(sessionId, store))
    .catch(() => null);
  return updateSession(
    sessionId,
    stored => (teach ? teach(change(stored)) : change(stored)),
    store,
  );
}

/** For a change to which days count as taught: the plans of the sessions to come follow it. */
export async function changeTaughtDays<T>(
  clubId: string,
  change: () => Promise<T>,
  store: Store = getStore(),
): Promise<T> {
  const before = await loadClub(clubId, ['classSessions'], store).catch(error => {
    console.error('Could not read the sessions before the change', error);
    return null;
  });
  const result = await change();
  if (before) await followTaughtDays(clubId, before.classSessions, store);
  return result;
}

/** The same once the change is stored; `before` are the sessions without it. */
export async function followTaughtDays(
  clubId: string,
  before: readonly ClassSession[],
  store: Store = getStore(),
): Promise<void> {
  try {
    const { movePlansOn } = await fetchTeachingRules();
    await movePlansOn(clubId, before, store);
  } catch (error) {
    // Nothing is lost: each plan still says what its session teaches, and can be changed.
    console.error('Could not give the planned sessions their next lessons', error);
  }
}
