import { type LessonSet, type LessonSlots, trackSlots } from '../../course/calendar/lesson-sets.ts';
import type { CalendarConfig } from '../../course/calendar/lesson-slots.ts';
import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import type { TypesConfig } from '../../course/plan/block-types/block-types.ts';
import type { ReadableInBlock } from '../../course/plan/classes/class-timelines.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import {
  classLessonsByTrack,
  earliestOf,
  isLeftOut,
  isSharedTurn,
  type LessonRef,
  lessonShownInSession,
  sameLessonRef,
  slotOfLesson,
} from '../../course/plan/lessons/block-lessons.ts';
import type { LessonsBySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { isGameBeforeLesson } from '../../course/plan/screen-turns.ts';
import type { PackOf } from '../../course/story/story-sequence.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { type SlotKey, TRACKS, type Track } from '../../model/tracks.ts';
import { lessonsOfTracksInWeek, readableLessonIn, storyOfSession } from './session-lessons.ts';

type LessonOf = (pack: ThemePackId, lesson: LessonId) => LessonScript | null | undefined;

/** The week's lessons as the classes really take them: a class may repeat one or run ahead. */
export function sessionLessonSet(
  seasons: SeasonRegistry,
  config: CalendarConfig,
  week: number,
  sessions: readonly ClassSession[],
  classes: readonly PlanClass[],
  session: ClassSession | null = null,
): LessonSet {
  const set = seasons.lessonSetForWeek(config, week);
  const chosen = session
    ? classLessonsByTrack({ config, sessions, classes, week, pack: set.pack, session })
    : lessonsOfTracksInWeek({ config, sessions }, classes, week);
  return withLessons(set, chosen, seasons.lessonOf);
}

/** Each track's lesson in a week. Needs no lesson texts, which many pages must not wait for. */
export function levelSlots(
  config: CalendarConfig,
  week: number,
  sessions: readonly ClassSession[],
  classes: readonly PlanClass[],
): LessonSlots {
  const slots = trackSlots(config, week);
  const chosen = lessonsOfTracksInWeek({ config, sessions }, classes, week);
  const slotOf = (track: Track) => slotOfLesson(chosen[track], slots[track]);
  return { ...slots, B1: slotOf('B1'), B2: slotOf('B2'), INT: slotOf('INT'), ADV: slotOf('ADV') };
}

export interface PlanLessonsRequest {
  readonly week: LessonSet;
  readonly config: CalendarConfig & TypesConfig;
  readonly session: ClassSession;
  readonly sessions: readonly ClassSession[];
  readonly classes: readonly PlanClass[];
  readonly packOf: PackOf;
  readonly lessonOf: LessonOf;
}

/** The lessons that a session teaches each class; and the next story, for everybody. */
export function planLessonSet(
  { week: set, config, session, sessions, classes, packOf, lessonOf }: PlanLessonsRequest,
  lessonInSession = lessonShownInSession,
): LessonSet {
  const { week, pack } = set;
  const known = { config, sessions, classes, week, pack, session };
  const ofTracks = classLessonsByTrack({ ...known, lessonInSession });
  // Before the course starts only a plan can bring lessons.
  const hasLessons = set.slots.WHOLE || TRACKS.some(track => ofTracks[track]);
  if (!hasLessons) return set;
  const story = storyOfSession({ config, sessions }, classes, session, packOf);
  return withLessons(set, { WHOLE: story, ...ofTracks }, lessonOf);
}

/** What one of several classes of a level can read. */
export interface ReadableLesson {
  readonly cls: PlanClass;
  readonly ref: LessonRef;
}

/**
 * The same for the game and for what goes home: words and books that can be read by then. Several classes of a level
 * share its words in the game, which are those of the class that has had least.
 */
export function readableLessonsOfPlan(
  request: PlanLessonsRequest,
  block?: PlanBlock,
  byClass = readableLessonsByClass(request, block),
): LessonsBySlot {
  const { lessons } = planLessonSet(request, readableLessonIn(block, request.config));
  const shared = TRACKS.flatMap(track => {
    const refs = byClass.filter(({ cls }) => cls.level === track).map(({ ref }) => ref);
    if (refs.length === 0) return [];
    const { pack, lesson } = earliestOf(refs);
    const script = request.lessonOf(pack, lesson);
    return script ? [[track, script] as const] : [];
  });
  return { ...lessons, ...Object.fromEntries(shared) };
}

/** The same for each block: a game may come before the groups. */
export function readableLessonsInBlocks(
  request: PlanLessonsRequest,
  readable = readableLessonsOfPlan(request),
): ReadableInBlock {
  const { classes, config, session } = request;
  const { club_plan: plan } = session;
  const inGames = new Map<string, LessonsBySlot>();
  return block => {
    const isEarly = plan && classes.some(cls => isGameBeforeLesson(plan, block, cls, config));
    if (!isEarly) return readable;
    // Every class's row asks for them.
    const known = inGames.get(block.instance_id) ?? readableLessonsOfPlan(request, block);
    inGames.set(block.instance_id, known);
    return known;
  };
}

/** Of each class that is not alone in its level. A class that the plan leaves out may come on another day. */
export function readableLessonsByClass(
  request: PlanLessonsRequest,
  block?: PlanBlock,
): readonly ReadableLesson[] {
  const { config, session, sessions, classes, week } = request;
  const { club_plan: plan } = session;
  return TRACKS.flatMap(track => {
    const ofTrack = classes.filter(({ level, is_empty }) => level === track && !is_empty);
    const taught = ofTrack.filter(cls => !plan || !isLeftOut(plan, cls));
    if (taught.length < 2) return [];
    const readable = taught.flatMap(cls => {
      const asked = { config, session, sessions, cls, pack: week.pack };
      const ref = readableLessonIn(block, config)(asked);
      return ref ? { cls, ref } : [];
    });
    // Until there is a plan, classes that share the big screen have one lesson: their level's.
    const isShared = isSharedTurn(track) && !plan?.lessons;
    const isApart = readable.some(({ ref }) => !sameLessonRef(ref, readable[0]!.ref));
    return isShared && isApart ? [] : readable;
  });
}

/** The set with the chosen lessons in place of the calendar's; a key without a choice stays. */
function withLessons(
  set: LessonSet,
  chosen: Readonly<Partial<Record<SlotKey, LessonRef | null>>>,
  lessonOf: LessonOf,
): LessonSet {
  const slots = { ...set.slots };
  const lessons = { ...set.lessons };
  for (const key of ['WHOLE', ...TRACKS] as const) {
    const lesson = chosen[key];
    const slot = set.slots[key];
    if (lesson === undefined) continue;
    if (lesson && lesson.pack === set.pack && lesson.lesson === slot?.lesson) continue;
    slots[key] = slotOfLesson(lesson, slot);
    lessons[key] = lesson && (lessonOf(lesson.pack, lesson.lesson) ?? null);
  }
  return { ...set, slots, lessons };
}
