import { buddyTracks } from '../../course/buddies/buddy-pairing.ts';
import {
  type CatchupText,
  type ReturneeHelper,
  returneeCatchupText,
  returneeHelpers,
} from '../../course/buddies/returnee-helpers.ts';
import { sessionReturnees } from '../../course/buddies/returnees.ts';
import { todaysBuddyPlan } from '../../course/buddies/todays-buddy-plan.ts';
import { lessonOutline } from '../../course/calendar/course-outline.ts';
import { previousLessonReview } from '../../course/lesson/review-words.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import {
  classOfTeam,
  isLeftOut,
  type LessonRef,
  nextLessonRef,
} from '../../course/plan/lessons/block-lessons.ts';
import { CHECKER_LEXICON } from '../../course/words/lists/phonics-lexicon.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import { attendanceOfWeek, isEarlier, isPresent } from '../../model/attendance-weeks.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { lessonTrackOfTier } from '../../model/tiers.ts';
import type { Track } from '../../model/tracks.ts';
import { type LessonFacts, lessonOfClassOnDay } from '../classes/session-lessons.ts';
import { type ClubChildren, planClassesOf } from '../classes/taught-levels.ts';
import { teamOfStudent, trackOfStudent, withGroupsOfToday } from '../classes/team-members.ts';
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
  /** Null when the class had no lesson without the child. */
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
  const known = [...othersThan(current, sessions), current];
  const ids = sessionReturnees(current, known).filter(id => tracks.has(id));
  if (ids.length === 0) return [];

  const earlier = known
    .filter(day => isEarlier(day, current) && isCheckedIn(day))
    .sort((a, b) => (isEarlier(a, b) ? 1 : -1));
  const facts = { config, sessions: known };
  const missed = new Map(
    active
      .filter(({ student_id }) => ids.includes(student_id))
      .map(child => [
        child.student_id,
        lastLessonMissed(child, earlier, facts, { students, teams }),
      ]),
  );
  const kitOf = (track: Track, id: string) => {
    const lesson = missed.get(id);
    if (!lesson) return null;
    // A season's last lesson, the show, has nothing to catch up on.
    const { lesson: next } = nextLessonRef(lesson);
    return previousLessonReview(track, next, seasons.lessonsOf(lesson.pack), CHECKER_LEXICON);
  };
  const plan = todaysBuddyPlan(current, active, known);
  return returneeHelpers(ids, plan, tracks, kitOf).map(row => {
    const pack = missed.get(row.student_id)?.pack;
    return { ...row, text: row.kit && pack ? returneeCatchupText(row.kit, PHONEMES, pack) : null };
  });
}

/**
 * Of the lessons that the child's class had without it the last one, or the last that brought new sounds;
 * `earlier` begins with the newest day.
 */
function lastLessonMissed(
  child: Student,
  earlier: readonly ClassSession[],
  facts: LessonFacts,
  { students, teams }: ClubChildren,
): LessonRef | null {
  const { student_id: id } = child;
  const lastHere = earlier.findIndex(day => isPresent(id, day));
  // Who never came missed nothing before it was on the list. An adult may say that the child was away, whatever the
  // last list says, or the first.
  const firstListed = earlier.findLastIndex(day => attendanceOfWeek([day]).has(id));
  const daysAway = lastHere > 0 ? lastHere : firstListed + 1 || earlier.length;
  const away = earlier.slice(0, daysAway);
  const team = teamOfStudent(child, teams);
  const track = trackOfStudent(child, teams);
  const cls = team
    ? classOfTeam(team)
    : planClassesOf({ students, teams }).find(({ level }) => level === track);
  const missed = away.flatMap(day => {
    const hadNone = cls && day.club_plan && isLeftOut(day.club_plan, cls);
    const ref = cls && !hadNone && lessonOfClassOnDay(facts, cls, day);
    return cls && ref
      ? { ref, sounds: lessonOutline(lessonTrackOfTier(cls.level), ref.lesson).sounds }
      : [];
  });
  return (missed.find(({ sounds }) => sounds?.length) ?? missed[0])?.ref ?? null;
}
