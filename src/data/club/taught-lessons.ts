import { compareCodeUnits } from '../../base/compare.ts';
import { isTouchDevice } from '../../base/touch-device.ts';
import {
  lacksLessons,
  withBeginning,
  withPicksAlone,
  withTaughtLessons,
} from '../../rules/club/run/taught-lessons.ts';
import { stampDetails } from '../../rules/club/sessions/session-changes.ts';
import { hasBegun, hasRunOnItsDay } from '../../rules/model/begun.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { loadTeachingFacts } from './teaching-facts.ts';

export { withPicksAlone };

type Teach = (before: ClassSession, after: ClassSession) => ClassSession;

/** Gives a session that runs the lessons that it teaches. Null when it has them, as nearly always after the start. */
export async function loadTeaching(sessionId: string, store: Store): Promise<Teach | null> {
  const session = await store.classSessions.get(sessionId);
  if (!session || (hasRunOnItsDay(session) && !lacksLessons(session))) return null;
  const facts = await loadTeachingFacts(session, store);
  return facts && ((before, after) => withBeginning(before, after, facts));
}

/**
 * Brings the plans that other devices or earlier versions have stored into this one's form: whole once the session has
 * begun, until then with picks alone. Gives whether any was changed.
 */
export function settlePlans(clubId: string, store: Store): Promise<boolean> {
  return store.inTurn(async () => {
    const { classSessions } = await loadClub(clubId, ['classSessions'], store);
    const inOrder = [...classSessions].sort((a, b) =>
      compareCodeUnits(a.session_date, b.session_date),
    );
    const lacking = inOrder.find(lacksLessons);
    const facts = lacking && (await loadTeachingFacts(lacking, store));
    let sessions: readonly ClassSession[] = classSessions;
    const changed: ClassSession[] = [];
    for (const session of inOrder) {
      const settled = withTaughtLessons(session, { config: null, classes: [], ...facts, sessions });
      if (settled === session) continue;
      // Picks alone are as old as they were: the whole plan of a device on which the session has begun is newer.
      const stamped = hasBegun(session)
        ? stampDetails(session, settled, store.nowIso(), !isTouchDevice())
        : settled;
      sessions = sessions.map(each => (each === session ? stamped : each));
      changed.push(stamped);
    }
    // No adult has changed them: the copies made since are as good.
    await store.write(
      changed.map(put => ({
        table: 'classSessions' as const,
        put,
        keepStamp: true,
        derived: true,
      })),
    );
    return changed.length > 0;
  });
}
