import { compareCodeUnits } from '../../../base/compare.ts';
import { dayNumberOf, localDateOf } from '../../../base/dates.ts';
import { seasonStartWeek } from '../../course/calendar/lesson-slots.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import {
  calendarLessonRef,
  classOfTeam,
  furthestOf,
  lastLessonBefore,
  lessonHadBySession,
  suggestedLesson,
} from '../../course/plan/lessons/block-lessons.ts';
import type { LessonIdsByTrack } from '../../course/plan/lessons/lessons-by-slot.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import { type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { type Track, trackOfGroupCode } from '../../model/tracks.ts';
import { countsAsHeld, endOf } from '../../model/used-session.ts';
import { groupSince } from '../move-up/promotions.ts';
import { areGroupsOver } from '../run/groups-over.ts';
import { nextClubDay } from '../sessions/session-days.ts';
import { childrenInSessions } from './children-in-session.ts';
import { classesOfSession } from './classes-of-session.ts';
import { type LessonFacts, packOfWeek } from './session-lessons.ts';
import { type ClubChildren, planClassesOf } from './taught-levels.ts';

/** Gives how far a class has come by the next club day; null before its first lesson. */
export type LessonHadBy = (cls: Pick<PlanClass, 'key' | 'level'>) => LessonId | null;

export function lessonHadByClass(
  { config, start_date }: Pick<Cohort, 'config' | 'start_date'>,
  known: readonly ClassSession[],
  today: string,
): LessonHadBy {
  // The adults look at the scores of the day before they press "End session".
  const sessions = known.map(session =>
    session.session_date === today && !session.ended_at && areGroupsOver(session, config)
      ? { ...session, ended_at: session.updated_at }
      : session,
  );
  const session = nextClubDay(sessions, today, start_date);
  const week = session.week_number;
  const pack = packOfWeek(config, week);
  return cls => {
    const of = { config, sessions, session, cls, pack };
    const last = lastLessonBefore(of);
    if (last) return last.lesson;
    // No record tells. The calendar's lesson may still be waiting, as after a first day that ended without one.
    const next = suggestedLesson(of);
    const before = calendarLessonRef(config, week - 1, cls.level, packOfWeek(config, week - 1));
    return before && next && furthestOf([before, next]) === next ? before.lesson : null;
  };
}

/**
 * How far each track has come. Of several classes with children the one that is behind counts: what it has had, all
 * children of the track have had.
 */
export function lessonsHad(
  club: Pick<Cohort, 'config' | 'start_date'>,
  records: ClubChildren & { readonly sessions: readonly ClassSession[] },
  today: string,
): Record<Track, LessonId | null> {
  const hadBy = lessonHadByClass(club, records.sessions, today);
  const classes = planClassesOf(records);
  const lessonOf = (track: Track) => {
    const ofTrack = classes.filter(({ level }) => level === track);
    const taken = ofTrack.filter(({ is_empty }) => !is_empty);
    return (taken.length > 0 ? taken : ofTrack)
      .map(hadBy)
      .reduce((a, b) => (lessonNumber(b) < lessonNumber(a) ? b : a));
  };
  return { B1: lessonOf('B1'), B2: lessonOf('B2'), INT: lessonOf('INT'), ADV: lessonOf('ADV') };
}

/**
 * The furthest lesson of each level that a child was taught before a day. Every season begins anew with lesson 1, and
 * whoever moves up has had the lessons of the level before.
 */
export function furthestLessonsHad(
  child: Student,
  { config, sessions, teams }: LessonFacts & { readonly teams: readonly Team[] },
  today: string,
): LessonIdsByTrack {
  const childrenIn = childrenInSessions({ students: [child], teams, sessions, assessments: [] });
  const had = hadInEarlierSeasons(child, { config, sessions });
  for (const session of sessions) {
    if (session.session_date >= today || !countsAsHeld(session)) continue;
    const [then] = childrenIn(session);
    const ofDay = classesOfSession(teams, session);
    // Which of several classes of its level was the child's, nothing may tell.
    const hadLevel = child.team_id && groupSince(child) <= endOf(session);
    const team =
      ofDay.find(({ team_id }) => team_id === then?.team_id) ??
      ofDay.find(({ level }) => hadLevel && level === trackOfGroupCode(child.current_group));
    if (!team) continue;
    const pack = packOfWeek(config, session.week_number);
    const taught = lessonHadBySession({ config, sessions, session, cls: classOfTeam(team), pack });
    if (taught && lessonNumber(taught.lesson) > lessonNumber(had[team.level])) {
      had[team.level] = taught.lesson;
    }
  }
  return had;
}

/**
 * A device that joined later has only the last sessions. Whoever had the level there before another season began has had
 * all its lessons.
 */
function hadInEarlierSeasons(
  child: Student,
  { config, sessions }: LessonFacts,
): Partial<Record<Track, LessonId>> {
  const [first] = [...sessions].sort((a, b) => compareCodeUnits(a.session_date, b.session_date));
  const track = trackOfGroupCode(child.current_group);
  const since = localDateOf(groupSince(child));
  if (!first || !track || !since) return {};
  const weeks = Math.floor((dayNumberOf(first.session_date) - dayNumberOf(since)) / 7);
  const from = Math.max(seasonStartWeek(config), first.week_number - weeks);
  const length = Math.max(0, first.week_number - from + 1);
  const seasons = new Set(Array.from({ length }, (_, i) => packOfWeek(config, from + i)));
  return seasons.size > 1 ? { [track]: 'L12' } : {};
}
