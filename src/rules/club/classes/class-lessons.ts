import { clubSkinForWeek } from '../../course/calendar/club-cycles.ts';
import { type LessonSlot, lessonSlot } from '../../course/calendar/lesson-slots.ts';
import {
  classLessonForSession,
  classOfTeam,
  planLessonsOfClass,
  slotOfLesson,
} from '../../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { THEME_PACK_IDS, type ThemePackId } from '../../model/club-constants.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import type { Team } from '../../model/team.ts';
import type { Track } from '../../model/tracks.ts';

/** The lesson of a class in a week. */
export interface ClassSlot {
  slot: LessonSlot | null;
  week1: boolean;
  /** Of the lesson that a session gave the class. */
  pack?: ThemePackId;
  /** Chosen by hand, not the course's lesson. */
  picked?: true;
}

export function packOfWeek(config: ClubConfig, week: number): ThemePackId {
  return clubSkinForWeek(config, week, THEME_PACK_IDS);
}

export function courseSlotOf(config: ClubConfig, track: Track, week: number): ClassSlot {
  return { slot: lessonSlot(config, week, track), week1: week === 1 };
}

/** The lesson of a class, in a session the one that its plans lead to. */
export function lessonSlotOfClass(input: {
  config: ClubConfig;
  team: Team;
  week: number;
  session: ClassSession | null;
  sessions: readonly ClassSession[];
  pack: ThemePackId;
}): ClassSlot {
  const { config, team, week, session, sessions, pack } = input;
  const course = courseSlotOf(config, team.level, week);
  if (!session) return course;

  const cls = classOfTeam(team);
  const lesson = classLessonForSession({ config, session, cls, pack, sessions });
  const plan = session.club_plan;
  const isInPlan = plan && planLessonsOfClass(plan, cls.key, cls.level).lessons.length > 0;
  const isOther = lesson?.lesson !== course.slot?.lesson || (lesson && lesson.pack !== pack);
  return {
    slot: slotOfLesson(lesson, course.slot),
    week1: course.week1,
    ...(lesson && { pack: lesson.pack }),
    ...((isInPlan || isOther) && { picked: true }),
  };
}

export function classSlotFor(
  { config, data }: { config: ClubConfig; data: { sessions: readonly ClassSession[] } },
  team: Team,
  week: number,
  session: ClassSession | null,
): ClassSlot {
  const pack = packOfWeek(config, week);
  return lessonSlotOfClass({ config, team, week, session, sessions: data.sessions, pack });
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
