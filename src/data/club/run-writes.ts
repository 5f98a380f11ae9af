import { stampPlan } from '../../rules/club/sessions/session-changes.ts';
import { hasBegun } from '../../rules/model/begun.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { getStore, type Store } from '../../store/store.ts';
import { updateSession } from './update-session.ts';

type Change = (session: ClassSession) => ClassSession;

/** A screen's first picture does without these rules. Fetched ahead, no move waits for them either. */
export const fetchTeachingRules = () => import('./taught-lessons.ts');

/**
 * Starts, moves or ends a session. Every such change goes through here, so that from the first start on the plan says
 * what was taught.
 */
export async function updateRun(
  sessionId: string,
  change: Change,
  store: Store = getStore(),
): Promise<ClassSession | null> {
  // The class must not wait for this: should it fail, the next move tries again.
  const teach = await fetchTeachingRules()
    .then(({ loadTeaching }) => loadTeaching(sessionId, store))
    .catch(() => null);
  return updateSession(
    sessionId,
    stored => (teach ? teach(stored, change(stored)) : change(stored)),
    store,
  );
}

/** Changes a session's plan. Until the session has begun, it stores only what somebody picked. */
export async function updatePlan(
  sessionId: string,
  change: Change,
  isLaptop: boolean,
  store: Store = getStore(),
): Promise<ClassSession | null> {
  const { withPicksAlone } = await fetchTeachingRules();
  const changed = (stored: ClassSession) => {
    const planned = change(stored);
    const kept = hasBegun(planned) ? planned : withPicksAlone(planned);
    return stampPlan(stored, kept, store.nowIso(), isLaptop);
  };
  return updateSession(sessionId, changed, store);
}
