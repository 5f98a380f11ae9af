import type { ClassSession } from '../../rules/model/class-session.ts';
import { getStore, type Store } from '../../store/store.ts';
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
