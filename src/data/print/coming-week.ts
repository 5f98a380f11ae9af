import { localDate } from '../../base/dates.ts';
import { isOneOf } from '../../base/fields.ts';
import { tabWeek } from '../../rules/club/assess-tabs/tab-dates.ts';
import {
  lessonOfMost,
  lessonsOfTracksInWeek,
  withComingLessons,
} from '../../rules/club/classes/session-lessons.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { CARD_TRACKS } from '../../rules/course/cards/mission-cards.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import { loadClasses, loadClub } from '../load-club.ts';

export interface ComingWeek {
  readonly week: number;
  /** Which the classes with mission cards are in: a club that missed weeks is behind the calendar. */
  readonly pack: ThemePackId | null;
}

/** What is printed on a Sunday is for the session to come, not for the week that ends that day. */
export async function comingWeek(club: Cohort): Promise<ComingWeek> {
  const { config, start_date } = club;
  const [{ classSessions }, children] = await Promise.all([
    loadClub(club.cohort_id, ['classSessions']),
    loadClasses(club.cohort_id),
  ]);
  const today = localDate();
  const week = tabWeek(classSessions, today, start_date);
  const classes = planClassesOf(children);
  const facts = withComingLessons({ config, sessions: classSessions }, classes, today);
  const withCards = classes.filter(({ level }) => isOneOf(CARD_TRACKS, level));
  const lesson = lessonOfMost(lessonsOfTracksInWeek(facts, classes, week), withCards);
  return { week, pack: lesson?.pack ?? null };
}
