/*
 * Turns the attendance facts of one session into rows for the returning children who have a buddy
 * track. The active children, put in today's groups, give the tracks; the session list gives the
 * ids, the lessons and the buddy plan. Each helper row then gets a catch-up text, built from the
 * review kit of its track.
 */
import { buddyTracks } from '../../course/buddies/buddy-pairing.ts';
import {
  type CatchupText,
  type ReturneeHelper,
  returneeCatchupText,
  returneeHelpers,
} from '../../course/buddies/returnee-helpers.ts';
import { sessionReturnees } from '../../course/buddies/returnees.ts';
import { todaysBuddyPlan } from '../../course/buddies/todays-buddy-plan.ts';
import { previousLessonReview } from '../../course/lesson/review-words.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import { CHECKER_LEXICON } from '../../course/words/lists/phonics-lexicon.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import type { Track } from '../../model/tracks.ts';
import { lessonsOfTracks } from '../classes/session-lessons.ts';
import { planClassesOf } from '../classes/taught-levels.ts';
import { withGroupsOfToday } from '../classes/team-members.ts';
import { othersThan } from '../sessions/attendance.ts';

export interface ReturneeFacts {
  /** May be newer than its copy in `sessions`, and is used in its place. */
  readonly current: ClassSession;
  readonly students: readonly Student[];
  readonly sessions: readonly ClassSession[];
  readonly teams: readonly Team[];
  readonly config: ClubConfig;
}

export interface ReturneeRow extends ReturneeHelper {
  /** Null when there is no earlier lesson. */
  readonly text: CatchupText | null;
}

/** The children who are back after a week away, with where they sit and what they missed. */
export function returneeRows(
  { current, students, sessions, teams, config }: ReturneeFacts,
  seasons: Pick<SeasonRegistry, 'lessonsOf'>,
): ReturneeRow[] {
  const active = withGroupsOfToday(
    students.filter(child => child.active),
    teams,
  );
  const tracks = buddyTracks(active);
  // Every lookup below takes this list, so they all work from the same version of the current
  // session.
  const known = [...othersThan(current, sessions), current];
  // An id without a track is dropped here, inactive children included, because tracks come from
  // active ones alone.
  const ids = sessionReturnees(current, known).filter(id => tracks.has(id));
  if (ids.length === 0) return [];

  // The classes are planned from all students, not just the active ones.
  const taught = lessonsOfTracks(
    { config, sessions: known },
    planClassesOf({ students, teams }),
    current,
  );
  // Null for a track without a lesson reference, which in turn leaves that row's text null.
  const kitOf = (track: Track) => {
    const ref = taught[track];
    if (!ref) return null;
    return previousLessonReview(track, ref.lesson, seasons.lessonsOf(ref.pack), CHECKER_LEXICON);
  };
  const plan = todaysBuddyPlan(current, active, known);
  // The text needs both a kit and a pack; a row lacking either is still returned, with null text.
  return returneeHelpers(ids, plan, tracks, kitOf).map(row => {
    const pack = taught[row.track]?.pack;
    return { ...row, text: row.kit && pack ? returneeCatchupText(row.kit, PHONEMES, pack) : null };
  });
}
