import { localDate } from '../../base/dates.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import { mayLackLessons, withTaughtLessons } from '../../rules/club/run/taught-lessons.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

/** Gives a session the lessons that it teaches. Null when it has them, as nearly always after the start. */
export async function loadTeaching(
  sessionId: string,
  store: Store,
): Promise<((session: ClassSession) => ClassSession) | null> {
  const session = await store.classSessions.get(sessionId);
  if (!session || !mayLackLessons(session)) return null;
  const [club, { classSessions, teams }] = await Promise.all([
    store.cohorts.get(session.cohort_id),
    loadClub(session.cohort_id, ['classSessions', 'teams'], store),
  ]);
  if (!club) return null;
  const { config } = club;
  const classes = planClasses(teams);
  const facts = { config, sessions: classSessions, classes, today: localDate() };
  return running => withTaughtLessons(running, facts);
}
