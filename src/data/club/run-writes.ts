import { localDate } from '../../base/dates.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import {
  mayLackLessons,
  type TeachingFacts,
  withTaughtLessons,
} from '../../rules/club/run/taught-lessons.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { updateSession } from './sessions.ts';

/**
 * Starts or moves a session. Every such change goes through here, so that the plan says what was
 * taught and the classes go on from there.
 */
export async function updateRun(
  sessionId: string,
  change: (session: ClassSession) => ClassSession,
  store: Store = getStore(),
): Promise<ClassSession | null> {
  // The class must not wait for this: should it fail, the next move tries again.
  const facts = await loadTeachingFacts(sessionId, store).catch(() => null);
  return updateSession(
    sessionId,
    stored => (facts ? withTaughtLessons(change(stored), facts) : change(stored)),
    store,
  );
}

/** Null when the plan has its lessons, as nearly always after the start. */
async function loadTeachingFacts(sessionId: string, store: Store): Promise<TeachingFacts | null> {
  const session = await store.classSessions.get(sessionId);
  if (!session || !mayLackLessons(session)) return null;
  const [club, { classSessions, teams }] = await Promise.all([
    store.cohorts.get(session.cohort_id),
    loadClub(session.cohort_id, ['classSessions', 'teams'], store),
  ]);
  if (!club) return null;
  const { config } = club;
  return { config, sessions: classSessions, classes: planClasses(teams), today: localDate() };
}
