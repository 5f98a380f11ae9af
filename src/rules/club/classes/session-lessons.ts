import { compareCodeUnits } from '../../../base/compare.ts';
import { clubSkinForWeek } from '../../course/calendar/club-cycles.ts';
import { type CalendarConfig, sessionWholeSlot } from '../../course/calendar/lesson-slots.ts';
import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import type { TypesConfig } from '../../course/plan/block-types/block-types.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import { fillPlanLessons } from '../../course/plan/fill-plan-lessons.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import {
  classLessonForSession,
  classLessonForWeek,
  classLessonsByTrack,
  type LessonRef,
  lastLessonBefore,
  sameLessonRef,
  suggestedLesson,
} from '../../course/plan/lessons/block-lessons.ts';
import type { LessonChooser } from '../../course/plan/lessons/lesson-entries.ts';
import type { LessonsBySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { takenByMost } from '../../course/plan/lessons/taken-by-most.ts';
import { parseStoredPlan } from '../../course/plan/plan-file.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { CLUB_TEMPLATE_PRESETS, templateForSession } from '../../course/plan/session-templates.ts';
import {
  calendarStoryFor,
  nextStory,
  type PackOf,
  type StorySession,
} from '../../course/story/story-sequence.ts';
import { hasBegun } from '../../model/begun.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { THEME_PACK_IDS, type ThemePackId } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { lessonTrackOfTier } from '../../model/tiers.ts';
import { forEachTrack, type Track } from '../../model/tracks.ts';

/*
 * What a class is taught in a session: its plan says so, else the lesson after the last one that an
 * earlier plan gave it, else the calendar. An earlier session counts only if it has begun. Every page,
 * sheet and device that names a lesson asks here. The calendar alone is right only for what
 * `CALENDAR_READERS` in `scripts/check-floors.mjs` lists.
 */

/** What the lessons of a club's classes follow from. */
export interface LessonFacts {
  readonly config: CalendarConfig & TypesConfig;
  readonly sessions: readonly ClassSession[];
  /** In a look ahead: the sessions from this day on count as if they had been held. */
  readonly countsFrom?: string;
}

/** A session, or a club day that has none yet. */
export type ClubDate = Pick<ClassSession, 'session_date' | 'week_number'> &
  Partial<Pick<ClassSession, 'club_plan'>>;

type ClassKey = Pick<PlanClass, 'key' | 'level' | 'is_empty'>;

const AFTER_EVERY_DATE = '9999-12-31';

export function packOfWeek(config: CalendarConfig, week: number): ThemePackId {
  return clubSkinForWeek(config, week, THEME_PACK_IDS);
}

/** Nobody was taught on a day that fell out, whatever was planned for it. */
function taughtSessions({ sessions, countsFrom }: LessonFacts): readonly ClassSession[] {
  const isToCome = ({ session_date, ended_at }: ClassSession) =>
    countsFrom !== undefined && session_date >= countsFrom && !ended_at;
  return sessions.filter(session => isToCome(session) || hasBegun(session));
}

export function lessonOfClassOnDay(
  facts: LessonFacts,
  cls: ClassKey,
  session: ClubDate,
): LessonRef | null {
  const { config } = facts;
  const pack = packOfWeek(config, session.week_number);
  return classLessonForSession({ config, sessions: taughtSessions(facts), cls, session, pack });
}

/** How far a class has come by the end of a day; null before its first lesson. */
export function lessonHadBy(facts: LessonFacts, cls: ClassKey, day: string): LessonRef | null {
  const { config } = facts;
  const sessions = taughtSessions(facts).filter(({ session_date }) => session_date <= day);
  const after = { session_date: AFTER_EVERY_DATE, week_number: 0 };
  return lastLessonBefore({ config, sessions, cls, session: after, pack: 'SEASON_A' });
}

/** For what concerns a whole track: the lesson of its first class. */
export function lessonsOfTracks(
  facts: LessonFacts,
  classes: readonly PlanClass[],
  session: ClubDate,
): Record<Track, LessonRef | null> {
  const { config } = facts;
  const { week_number: week } = session;
  const pack = packOfWeek(config, week);
  const sessions = taughtSessions(facts);
  return classLessonsByTrack({ config, sessions, classes, week, pack, session });
}

/** What most classes take; of equals the lesson of the younger ones. */
export function lessonOfMost(
  lessons: Readonly<Record<Track, LessonRef | null>>,
  classes: readonly ClassKey[],
): LessonRef | null {
  return takenByMost(lessons, classes, sameLessonRef);
}

/** The same with the lessons' texts. */
export function scriptOfMost(
  lessons: LessonsBySlot,
  classes: readonly ClassKey[],
): LessonScript | null {
  return takenByMost(lessons, classes, (a, b) => a === b);
}

/**
 * The lesson of the week's last session that has one for the class. For a week without a session,
 * which may still be made, it is the class's next one.
 */
export function lessonOfClassInWeek(
  facts: LessonFacts,
  cls: ClassKey,
  week: number,
): LessonRef | null {
  const { config } = facts;
  const sessions = taughtSessions(facts);
  if (sessions.some(session => session.week_number === week)) {
    return classLessonForWeek({ config, sessions, cls, week, pack: packOfWeek(config, week) });
  }
  const earlier = sessions.filter(session => session.week_number < week);
  const day = { week_number: week, session_date: AFTER_EVERY_DATE };
  return lessonOfClassOnDay({ ...facts, sessions: earlier }, cls, day);
}

/** In a week, of each track's first class. */
export function lessonsOfTracksInWeek(
  facts: LessonFacts,
  classes: readonly PlanClass[],
  week: number,
): Record<Track, LessonRef | null> {
  const lessonOf = (track: Track) => {
    const cls = classes.find(({ level }) => level === track) ?? { key: track, level: track };
    return lessonOfClassInWeek(facts, cls, week);
  };
  return forEachTrack(lessonOf);
}

/** The week's lesson, under which a plan is filed; what the classes take stands in `lessons`. */
export function lessonOfPlan(
  config: CalendarConfig,
  session: Pick<ClassSession, 'week_number'>,
): LessonId | null {
  return sessionWholeSlot(config, session)?.lesson ?? null;
}

/** The story for everybody until somebody picks one, and whether it follows the one told last. */
export function storyOfSession(
  facts: LessonFacts,
  session: StorySession,
): LessonRef & { readonly isAfterLast: boolean } {
  const sessions = taughtSessions(facts);
  const packOf: PackOf = ({ week_number }) => packOfWeek(facts.config, week_number);
  const { pack, lesson } = nextStory(
    sessions,
    session,
    packOf,
    calendarStoryFor(facts.config, packOf),
  );
  const afterLast = nextStory(sessions, session, packOf);
  const isFirst = sameLessonRef(afterLast, { pack: packOf(session), lesson: 'L01' });
  return { pack, lesson, isAfterLast: !isFirst && sameLessonRef(afterLast, { pack, lesson }) };
}

/** Chooses what a session's plan has not chosen: a class's next lesson, or everybody's next story. */
export function lessonChooser(facts: LessonFacts, session: ClassSession): LessonChooser {
  const { config } = facts;
  const sessions = taughtSessions(facts);
  const pack = packOfWeek(config, session.week_number);
  const story = storyOfSession(facts, session);
  return cls => {
    if (!cls) return story;
    const level = lessonTrackOfTier(cls.level);
    return suggestedLesson({ config, sessions, session, pack, cls: { ...cls, level } });
  };
}

/** The plan with the lessons that its session teaches. */
export function withSessionLessons(
  plan: LessonPlan,
  facts: LessonFacts,
  classes: readonly PlanClass[],
  session: ClassSession,
): LessonPlan {
  return fillPlanLessons(plan, classes, lessonChooser(facts, session), facts.config);
}

/** The facts for a look ahead: a session that is still to come counts, so that the one after it goes on from there. */
export function withComingLessons(
  { config, sessions }: LessonFacts,
  classes: readonly PlanClass[],
  today: string,
): LessonFacts {
  const coming = sessions
    .filter(session => session.session_date >= today && !session.ended_at)
    .filter(session => !session.club_plan || !hasBegun(session))
    .sort((a, b) => compareCodeUnits(a.session_date, b.session_date));
  const known = new Map(sessions.map(session => [session.class_session_id, session]));
  for (const session of coming) {
    const facts = { config, sessions: [...known.values()], countsFrom: today };
    const { club_plan: own } = session;
    const readable = own && parseStoredPlan(own, config).ok ? own : null;
    const preset = CLUB_TEMPLATE_PRESETS[templateForSession(session)];
    const plan = readable ?? planFromPreset(preset, null);
    const club_plan = withSessionLessons(plan, facts, classes, session);
    known.set(session.class_session_id, { ...session, club_plan });
  }
  return { config, sessions: [...known.values()], countsFrom: today };
}
