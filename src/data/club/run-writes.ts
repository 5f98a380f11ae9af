import { teachSame } from '../../rules/club/sessions/session-changes.ts';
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

/** Ends a session, and gives the plans of those to come their next lessons in the same write. */
export async function endRun(
  session: Pick<ClassSession, 'class_session_id' | 'cohort_id'>,
  end: (session: ClassSession) => ClassSession,
  store: Store = getStore(),
): Promise<ClassSession | null> {
  const id = session.class_session_id;
  const rules = await fetchTeachingRules().catch(() => null);
  if (!rules) return updateSession(id, end, store);
  const teach = await rules.loadTeaching(id, store).catch(() => null);
  const change = (stored: ClassSession) => (teach ? teach(end(stored)) : end(stored));
  try {
    return await rules.changeAndMovePlansOn(session, change, store);
  } catch (error) {
    // One record that can't be read must not keep the day open. When storing failed, this fails, too.
    console.error('Could not give the planned sessions their next lessons', error);
    return updateSession(id, change, store);
  }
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

/**
 * Changes a session's plan. The plans after it follow on the laptop only: it may have taught something else
 * before it hears of a phone's plan.
 */
export async function updatePlan(
  sessionId: string,
  change: (session: ClassSession) => ClassSession,
  isLaptop: boolean,
  store: Store = getStore(),
): Promise<ClassSession | null> {
  let held = null as ClassSession | null;
  const changed = await updateSession(
    sessionId,
    stored => {
      held = stored;
      return change(stored);
    },
    store,
  );
  if (isLaptop && held && changed) await followChangedPlan(held, changed, store);
  return changed;
}

/**
 * A class that takes another lesson in a plan takes another one in the sessions that are planned after it,
 * too. `held` is the session as it was.
 */
async function followChangedPlan(
  held: ClassSession,
  changed: ClassSession,
  store: Store,
): Promise<void> {
  if (teachSame(held, changed)) return;
  const { cohort_id, class_session_id: id } = held;
  const club = await loadClub(cohort_id, ['classSessions'], store).catch(error => {
    console.error('Could not read the sessions after a changed plan', error);
    return null;
  });
  const before = club?.classSessions.map(each => (each.class_session_id === id ? held : each));
  if (before) await followTaughtDays(cohort_id, before, store);
}

/**
 * Moves later plans on once such a change is stored; `before` are the sessions without it. `sent` are those
 * of the device that a merge has brought plans from.
 */
export async function followTaughtDays(
  clubId: string,
  before: readonly ClassSession[],
  store: Store = getStore(),
  sent?: readonly ClassSession[],
): Promise<void> {
  try {
    const { movePlansOn } = await fetchTeachingRules();
    await movePlansOn(clubId, { before, sent }, store);
  } catch (error) {
    // Nothing is lost: each plan still says what its session teaches, and can be changed.
    console.error('Could not give the planned sessions their next lessons', error);
  }
}
