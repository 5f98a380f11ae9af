/*
 * Works out the session, week and lessons that a set of script cards is for. The club's sessions
 * and teams are loaded once, classes and coming lessons are derived from them, and each track's
 * lesson is then looked up by session or by week.
 */
import { localDate } from '../../base/dates.ts';
import { tabWeek } from '../../rules/club/assess-tabs/tab-dates.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import {
  lessonOfClassInWeek,
  lessonsOfTracks,
  withComingLessons,
} from '../../rules/club/classes/session-lessons.ts';
import type { LessonRef } from '../../rules/course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Team } from '../../rules/model/team.ts';
import { TRACKS, type Track } from '../../rules/model/tracks.ts';
import { loadClub } from '../load-club.ts';

export interface ScriptDay {
  /** Null when the cards are for no session. */
  readonly session: ClassSession | null;
  /**
   * The week asked for, else the one `tabWeek` gives for today.
   */
  readonly week: number;
  readonly sessions: readonly ClassSession[];
  readonly teams: readonly Team[];
  /** What each track takes in the session, else in the week. */
  readonly lessons: Readonly<Record<Track, LessonRef | null>>;
}

/** Without a week the cards are for the club's next session. */
export async function loadScriptDay(
  club: Cohort | null,
  sessionId: string | null,
  askedWeek: number | null,
): Promise<ScriptDay | null> {
  if (!club) return null;
  const { config, cohort_id, start_date } = club;
  const { classSessions: sessions, teams } = await loadClub(cohort_id, ['classSessions', 'teams']);
  // An id that is null or not found gives null, and the lessons then go by the week.
  const session = sessions.find(({ class_session_id }) => class_session_id === sessionId) ?? null;
  const week = askedWeek ?? tabWeek(sessions, localDate(), start_date);
  const classes = planClasses(teams);
  const facts = withComingLessons({ config, sessions }, classes, localDate());
  const ofWeek = (track: Track) => {
    // Relies on `planClasses` giving a class for each track, also where the club has no team for
    // it.
    const cls = classes.find(({ level }) => level === track)!;
    return [track, lessonOfClassInWeek(facts, cls, week)] as const;
  };
  // A session that was found decides the lessons, even when a week was asked for.
  const lessons = session
    ? lessonsOfTracks(facts, classes, session)
    : (Object.fromEntries(TRACKS.map(ofWeek)) as ScriptDay['lessons']);
  return { session, week, sessions, teams, lessons };
}
