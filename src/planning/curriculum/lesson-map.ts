/*
 * Derives what the lesson page shows from the club, its sessions, the address and the stored
 * level. The steps build on one another: first the club day and week, then the next lesson of each
 * class, then the season those lessons belong to, and last the level and lesson to open. It also
 * has to give a usable map when there is no club or the sessions are not read yet, so each step
 * has a fallback.
 */
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { currentWave } from '../../rules/assessment/big/assessment-windows.ts';
import { lessonOfMost, lessonsOfTracks } from '../../rules/club/classes/session-lessons.ts';
import { type ClubChildren, planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { nextClubDay } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { cycleAssessmentSessions } from '../../rules/planning/curriculum/lesson-marks.ts';
import { lessonAt } from '../../rules/planning/curriculum/lesson-now.ts';
import { packFromLetter } from '../../rules/planning/curriculum/pack-choices.ts';
import { levelLessons, pageLevelAndLesson } from '../../rules/planning/curriculum/page-levels.ts';

interface MapSources extends Pick<ClubChildren, 'students' | 'teams'> {
  club: Cohort | null;
  /** Null while they are being read. */
  sessions: readonly ClassSession[] | null;
  today: string;
  query: URLSearchParams;
  /**
   * Null when no level has been stored yet. It is passed on beside the level of the address.
   */
  storedLevel: string | null;
}

/**
 * Taken from the function itself, so a field added to its result reaches the components without a
 * second declaration.
 */
export type LessonMap = ReturnType<typeof lessonMap>;

/** What the map shows, and where the club stands on it. */
export function lessonMap(sources: MapSources) {
  const { club, sessions, today, query, storedLevel } = sources;
  const { written, skinForWeek, seasonOf } = seasonRegistry;
  const config = club?.config ?? null;
  const start = club?.start_date;
  // Needs both a start date and the sessions, and is null without either.
  const clubDay = start && sessions ? nextClubDay(sessions, today, start) : null;
  // The week of the club day comes first. Without one the week is counted from the start date, and
  // a club with no start date has no week.
  const calendarWeek = clubDay?.week_number ?? (start ? weekNumberOf(today, start) : null);
  const now = sessions && lessonAt(sessions, config, today, calendarWeek);
  // 0 stands for no known week. LessonDetail replaces it with 1 before it looks for a week.
  const nowWeek = now?.week ?? calendarWeek ?? 0;
  // A club that missed a week is behind the calendar, and may still be in the season before. One that has
  // put the course's start off goes on all the same.
  const classes = planClassesOf(sources);
  // Null, and not an empty result, while the sessions, the config or the club day is missing.
  const next =
    sessions && config && clubDay ? lessonsOfTracks({ config, sessions }, classes, clubDay) : null;
  const ofMost = next && lessonOfMost(next, classes);
  // The season that the classes are in goes before the season of the calendar week. In the tests a
  // class that took L10 in week 10 is still in SEASON_A in week 14.
  const currentPack = ofMost?.pack ?? skinForWeek(config, nowWeek);
  // The address can name another season to browse. currentPack is handed in as the one to use when
  // it names none, and stays unchanged beside pack so that the page can tell the two apart.
  const pack = packFromLetter(query.get('season'), written, currentPack);
  // Uses the season on show, not the current one, so a level whose classes are in another season
  // has null here.
  const lessonsNow = levelLessons(next, pack);
  const asked = { lesson: query.get('lesson'), level: query.get('level') };
  // The first spread supplies level and lesson. The assessments depend on the club's week and not
  // on the season on show, and isBigWeek is false when no current lesson week or config is known.
  return {
    ...pageLevelAndLesson(asked, storedLevel, lessonsNow),
    pack,
    season: seasonOf(pack),
    config,
    currentPack,
    nowWeek,
    lessonsNow,
    assessments: cycleAssessmentSessions(config, nowWeek, written),
    isBigWeek: now && config ? currentWave(config, now.week) !== null : false,
  };
}
