import { localDate, localDateOf } from '../../base/dates.ts';
import { nextStamp } from '../../base/stamps.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import {
  mayLackLessons,
  withLessonsOfAll,
  withNextLessons,
  withTaughtLessons,
} from '../../rules/club/run/taught-lessons.ts';
import type { PlanClass } from '../../rules/course/plan/classes/plan-classes.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Team } from '../../rules/model/team.ts';
import type { Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { updateSession } from './update-session.ts';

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
  const classes = classesOn(session.session_date, teams);
  const facts = { config, sessions: classSessions, classes, today: localDate() };
  return running => withTaughtLessons(running, facts);
}

/** After a change to what counts as taught: the plans of the sessions to come go on from there. */
export async function movePlansOn(
  clubId: string,
  before: readonly ClassSession[],
  store: Store,
): Promise<void> {
  const [club, { classSessions, teams }] = await Promise.all([
    store.cohorts.get(clubId),
    loadClub(clubId, ['classSessions', 'teams'], store),
  ]);
  if (!club) return;
  const today = localDate();
  const known = new Map(before.map(held => [held.class_session_id, held]));
  const inOrder = [...classSessions].sort((a, b) => (a.session_date < b.session_date ? -1 : 1));
  let sessions = classSessions;
  for (const session of inOrder) {
    const held = known.get(session.class_session_id);
    const facts = { config: club.config, sessions, today };
    const follow = (stored: ClassSession) => {
      if (stored.ended_at) {
        if (!held || held.ended_at) return stored;
        const classes = classesOn(stored.session_date, teams);
        return withLessonsOfAll(stored, held, { ...facts, classes });
      }
      // One that a merge has brought was made knowing other sessions.
      const isOwn = held?.details_at === stored.details_at;
      const classes = planClasses(teams);
      return isOwn ? withNextLessons(stored, before, { ...facts, classes }) : stored;
    };
    if (follow(session) === session) continue;
    const move = (stored: ClassSession) => {
      const moved = follow(stored);
      const lessons_moved_at = nextStamp(store.nowIso(), stored.lessons_moved_at);
      return moved === stored ? stored : { ...moved, lessons_moved_at };
    };
    const stored = await updateSession(session.class_session_id, move, store);
    sessions = sessions.map(each => (each === session && stored ? stored : each));
  }
}

/** A class made since was not taught that day: it goes on beside the others. */
function classesOn(day: string, teams: readonly Team[]): PlanClass[] {
  return planClasses(teams.filter(team => (localDateOf(team.created_at) ?? '') <= day));
}
