import { compareCodeUnits } from '../../../base/compare.ts';
import { clubSkinForWeek } from '../../course/calendar/club-cycles.ts';
import { type CalendarConfig, sessionWholeSlot } from '../../course/calendar/lesson-slots.ts';
import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import { isCloseToShow, isShowDay } from '../../course/lesson/lesson-stages.ts';
import type { TypesConfig } from '../../course/plan/block-types/block-types.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import { decidingClasses } from '../../course/plan/deciding-classes.ts';
import { fillPlanLessons } from '../../course/plan/fill-plan-lessons.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import {
  classLessonForSession,
  classLessonForWeek,
  classLessonsByTrack,
  followsClassLessons,
  hadNoLesson,
  hasMissed,
  isGroupBlock,
  isTakenClass,
  type LessonRef,
  lastLessonBefore,
  lessonHadBySession,
  lessonShownInSession,
  readableLessonInSession,
  sameLessonRef,
  suggestedLesson,
} from '../../course/plan/lessons/block-lessons.ts';
import type { LessonChooser } from '../../course/plan/lessons/lesson-entries.ts';
import type { LessonsBySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import {
  isGameBeforeLesson,
  isWithoutTurn,
  lastPlanWithRounds,
} from '../../course/plan/screen-turns.ts';
import { CLUB_TEMPLATE_PRESETS, templateForSession } from '../../course/plan/session-templates.ts';
import {
  calendarStoryFor,
  nextStory,
  type PackOf,
  type StorySession,
} from '../../course/story/story-sequence.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { THEME_PACK_IDS, type ThemePackId } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { lessonTrackOfTier } from '../../model/tiers.ts';
import { TRACKS, type Track } from '../../model/tracks.ts';
import { countsAsHeld } from '../../model/used-session.ts';

/*
 * What a class is taught in a session: its plan says so, else the lesson after the last one that the
 * class was taught, else the calendar. Every page, sheet and device that names a lesson asks here.
 * The calendar alone is right only for what `CALENDAR_READERS` in `scripts/check-floors.mjs` lists.
 */

/** What the lessons of a club's classes follow from. */
export interface LessonFacts {
  readonly config: CalendarConfig & TypesConfig;
  readonly sessions: readonly ClassSession[];
}

/** A session, or a club day that has none yet. */
export type ClubDate = Pick<ClassSession, 'session_date' | 'week_number'> &
  Partial<Pick<ClassSession, 'club_plan'>>;

type ClassKey = Pick<PlanClass, 'key' | 'level' | 'is_empty'>;

const AFTER_EVERY_DATE = '9999-12-31';

export function packOfWeek(config: CalendarConfig, week: number): ThemePackId {
  return clubSkinForWeek(config, week, THEME_PACK_IDS);
}

export function lessonOfClassOnDay(
  { config, sessions }: LessonFacts,
  cls: ClassKey,
  session: ClubDate,
): LessonRef | null {
  const pack = packOfWeek(config, session.week_number);
  return classLessonForSession({ config, sessions, cls, session, pack });
}

/** Whether a class had none in a session that is over: it was left out, or nobody of it came. */
export function hadNoLessonOnDay(
  { config, sessions }: LessonFacts,
  cls: ClassKey,
  session: ClubDate,
): boolean {
  const pack = packOfWeek(config, session.week_number);
  return hadNoLesson({ config, sessions, cls, session, pack });
}

/** For what concerns a whole track: the lesson of its first class. */
export function lessonsOfTracks(
  { config, sessions }: LessonFacts,
  classes: readonly PlanClass[],
  session: ClubDate,
  lessonInSession = classLessonForSession,
): Record<Track, LessonRef | null> {
  const { week_number: week } = session;
  const pack = packOfWeek(config, week);
  return classLessonsByTrack({ config, sessions, classes, week, pack, session, lessonInSession });
}

/** A game before the groups has the words of the lesson before. What is folded goes home, and is read later. */
export function readableLessonIn(
  block: PlanBlock | undefined,
  config: TypesConfig,
): typeof readableLessonInSession {
  if (!block) return readableLessonInSession;
  return of => {
    const lesson = readableLessonInSession(of);
    const { club_plan: plan } = of.session;
    if (!plan || !isGameBeforeLesson(plan, block, of.cls, config)) return lesson;
    const last = lastLessonBefore(of);
    // Close to the show no sounds are new, and the games invite the families. A season begins with known ones.
    const isNearShow = isCloseToShow(last?.lesson) || isShowDay(last?.lesson);
    return !last || isNearShow || isShowDay(lesson?.lesson) ? lesson : last;
  };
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

function takenByMost<Lesson>(
  lessons: Readonly<Record<Track, Lesson | null>>,
  classes: readonly ClassKey[],
  isSame: (a: Lesson, b: Lesson) => boolean,
): Lesson | null {
  const own = classes.filter(isTakenClass);
  const counted = own.length > 0 ? own : classes;
  const taught = new Set(counted.map(({ level }) => lessonTrackOfTier(level)));
  const taken = TRACKS.flatMap(track => (taught.has(track) && lessons[track]) || []);
  const countOf = (lesson: Lesson) => taken.filter(other => isSame(other, lesson)).length;
  const [first = null, ...others] = taken;
  return others.reduce((a, b) => (a && countOf(b) > countOf(a) ? b : a), first);
}

/**
 * The lesson of the week's last session that has one for the class. For a week without a session,
 * which may still be made, it is the class's next one.
 */
export function lessonOfClassInWeek(
  { config, sessions }: LessonFacts,
  cls: ClassKey,
  week: number,
): LessonRef | null {
  if (sessions.some(session => session.week_number === week)) {
    return classLessonForWeek({ config, sessions, cls, week, pack: packOfWeek(config, week) });
  }
  const earlier = sessions.filter(session => session.week_number < week);
  const day = { week_number: week, session_date: AFTER_EVERY_DATE };
  return lessonOfClassOnDay({ config, sessions: earlier }, cls, day);
}

/** What a class has had by the end of the week's last session, or before any lesson its first. */
export function lessonHadInWeek(facts: LessonFacts, cls: ClassKey, week: number): LessonRef | null {
  const { config } = facts;
  const ofWeek = facts.sessions.filter(session => session.week_number === week);
  if (ofWeek.length === 0) return lessonOfClassInWeek(facts, cls, week);
  // What other children had later in the week says nothing about a class with its own weekday.
  const last = ofWeek
    .filter(day => !hasMissed(day, facts.sessions, cls.key))
    .sort((a, b) => compareCodeUnits(a.session_date, b.session_date))
    .at(-1);
  // On a rainy day without a check-in nobody was taught.
  const sessions =
    last && countsAsHeld(last)
      ? facts.sessions.filter(
          day => day.week_number !== week || day.session_date <= last.session_date,
        )
      : facts.sessions;
  const pack = packOfWeek(config, week);
  const lessonInSession = lessonHadBySession;
  return classLessonForWeek({ config, sessions, cls, week, pack, lessonInSession });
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
  return { B1: lessonOf('B1'), B2: lessonOf('B2'), INT: lessonOf('INT'), ADV: lessonOf('ADV') };
}

/** The week's lesson, under which a plan is filed; what the classes take stands in `lessons`. */
export function lessonOfPlan(
  config: CalendarConfig,
  session: Pick<ClassSession, 'week_number'>,
): LessonId | null {
  return sessionWholeSlot(config, session)?.lesson ?? null;
}

/** The story for everybody until somebody picks one. */
export function storyOfSession(
  facts: LessonFacts,
  classes: readonly PlanClass[],
  session: StorySession,
  packOf: PackOf = ({ week_number }) => packOfWeek(facts.config, week_number),
): LessonRef {
  const lessons = lessonsOfTracks(facts, classes, session, lessonShownInSession);
  const ofMost = lessonOfMost(lessons, decidingClasses(classes, session.club_plan, facts.config));
  const calendar = calendarStoryFor(facts.config, packOf);
  return nextStory(facts.sessions, session, packOf, calendar, ofMost, facts.config);
}

/** Chooses what a session's plan has not chosen: a class's next lesson, or everybody's next story. */
export function lessonChooser(
  { config, sessions }: LessonFacts,
  classes: readonly PlanClass[],
  session: ClassSession,
): LessonChooser {
  const pack = packOfWeek(config, session.week_number);
  const last = lastPlanWithRounds(sessions, session);
  return (cls, wanted) => {
    const isGame = wanted && followsClassLessons(wanted.block.block_type);
    const planned = wanted ? { ...session, club_plan: wanted.plan } : session;
    if (!cls) {
      const story = () => storyOfSession({ config, sessions }, classes, planned);
      if (!isGame) return story();
      const readable = readableLessonIn(wanted.block, config);
      const lessons = lessonsOfTracks({ config, sessions }, classes, planned, readable);
      return lessonOfMost(lessons, decidingClasses(classes, planned.club_plan, config)) ?? story();
    }
    const of = { config, sessions, session: planned, pack };
    const ofClass = { ...of, cls: { ...cls, level: lessonTrackOfTier(cls.level) } };
    if (isGame) return readableLessonIn(wanted.block, config)(ofClass);
    // Without its turn at the big screen a class can't go on: it practises what it has had.
    if (wanted && isGroupBlock(wanted.block) && isWithoutTurn(wanted.plan, cls, config, last)) {
      const again = lastLessonBefore(ofClass);
      // After a deleted round the show would come again: only by a hidden one other pages know that it is a repeat.
      const isShown = isShowDay(again?.lesson) && !isWithoutTurn(wanted.plan, cls, config);
      if (again && !isShown) return again;
      const first = again ? null : suggestedLesson(ofClass);
      if (first) return { ...first, waits: true };
    }
    return suggestedLesson(ofClass);
  };
}

/** The plan with the lessons that its session teaches. */
export function withSessionLessons(
  plan: LessonPlan,
  facts: LessonFacts,
  classes: readonly PlanClass[],
  session: ClassSession,
  day?: { readonly isOver: boolean },
): LessonPlan {
  const chooser = lessonChooser(facts, classes, { ...session, club_plan: plan });
  return fillPlanLessons(plan, classes, chooser, facts.config, day);
}

/**
 * The facts for a look ahead: a session that is still to come counts as taught, planned or not, so
 * that the one after it goes on from there.
 */
export function withComingLessons(
  { config, sessions }: LessonFacts,
  classes: readonly PlanClass[],
  today: string,
): LessonFacts {
  const coming = sessions
    .filter(session => !session.club_plan && !session.ended_at && session.session_date >= today)
    .sort((a, b) => (a.session_date < b.session_date ? -1 : 1));
  const known = new Map(sessions.map(session => [session.class_session_id, session]));
  for (const session of coming) {
    const facts = { config, sessions: [...known.values()] };
    const preset = planFromPreset(CLUB_TEMPLATE_PRESETS[templateForSession(session)], null);
    const club_plan = withSessionLessons(preset, facts, classes, session);
    known.set(session.class_session_id, { ...session, club_plan });
  }
  return { config, sessions: coming.length > 0 ? [...known.values()] : sessions };
}
