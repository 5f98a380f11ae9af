import { type LessonSlot, sessionLessonSlot } from '../../course/calendar/lesson-slots.ts';
import {
  classOfTeam,
  isLeftOut,
  planLessonsOfClass,
  slotOfLesson,
} from '../../course/plan/lessons/block-lessons.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import type { Team } from '../../model/team.ts';
import type { Track } from '../../model/tracks.ts';
import {
  type ClubDate,
  type LessonFacts,
  lessonOfClassOnDay,
  packOfWeek,
} from './session-lessons.ts';

/** The lesson of a class in a week. */
export interface ClassSlot {
  slot: LessonSlot | null;
  week1: boolean;
  /** Of the lesson that a session gave the class. */
  pack?: ThemePackId;
  /** Chosen by hand, not the course's lesson. */
  picked?: true;
  /** The plan gives the class none that day. */
  none?: true;
}

/** The lesson of a class on a club day. */
export function classSlotFor(facts: LessonFacts, team: Team, day: ClubDate): ClassSlot {
  const { config } = facts;
  const { week_number: week, club_plan: plan } = day;
  const course = { slot: sessionLessonSlot(config, day, team.level), week1: week === 1 };
  const cls = classOfTeam(team);
  const lesson = lessonOfClassOnDay(facts, cls, day);
  const isInPlan = plan && planLessonsOfClass(plan, cls.key, cls.level).lessons.length > 0;
  const isOther =
    lesson?.lesson !== course.slot?.lesson || (lesson && lesson.pack !== packOfWeek(config, week));
  return {
    slot: slotOfLesson(lesson, course.slot),
    week1: course.week1,
    ...(lesson && { pack: lesson.pack }),
    ...((isInPlan || isOther) && { picked: true }),
  };
}

/** The lesson that a class has in a session; none where its plan says so. */
export function classSlotHad(facts: LessonFacts, team: Team, session: ClubDate): ClassSlot {
  const { club_plan: plan } = session;
  return plan && isLeftOut(plan, classOfTeam(team))
    ? { slot: null, week1: session.week_number === 1, picked: true, none: true }
    : classSlotFor(facts, team, session);
}

/** `SA-F1-L03`; week 1 is for first assessments until somebody picks a lesson. */
export function slotLessonCode(
  config: ClubConfig,
  { slot, week1, pack, picked }: ClassSlot,
  week: number,
  track: Track,
): string {
  if (week1 && !picked) return 'Wk 1';
  return slot ? lessonCode(pack ?? packOfWeek(config, week), track, slot.lesson) : '—';
}
