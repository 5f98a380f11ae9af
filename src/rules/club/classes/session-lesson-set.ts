import { type LessonSet, type LessonSlots, trackSlots } from '../../course/calendar/lesson-sets.ts';
import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import { type LessonRef, slotOfLesson } from '../../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { forEachTrack, type SlotKey, TRACKS, type Track } from '../../model/tracks.ts';
import {
  type LessonFacts,
  lessonsOfTracks,
  lessonsOfTracksInWeek,
  storyOfSession,
} from './session-lessons.ts';

type LessonOf = (pack: ThemePackId, lesson: LessonId) => LessonScript | null | undefined;

/** The week's lessons as the classes really take them: a class may repeat one or run ahead. */
export function sessionLessonSet(
  seasons: SeasonRegistry,
  facts: LessonFacts,
  week: number,
  classes: readonly PlanClass[],
  session: ClassSession | null = null,
): LessonSet {
  const chosen = session
    ? lessonsOfTracks(facts, classes, session)
    : lessonsOfTracksInWeek(facts, classes, week);
  return withLessons(seasons.lessonSetForWeek(facts.config, week), chosen, seasons.lessonOf);
}

/** Each track's lesson in a week. Needs no lesson texts, which many pages must not wait for. */
export function levelSlots(
  facts: LessonFacts,
  week: number,
  classes: readonly PlanClass[],
): LessonSlots {
  const slots = trackSlots(facts.config, week);
  const chosen = lessonsOfTracksInWeek(facts, classes, week);
  const slotOf = (track: Track) => slotOfLesson(chosen[track], slots[track]);
  return { ...slots, ...forEachTrack(slotOf) };
}

interface PlanLessonsRequest extends LessonFacts {
  readonly week: LessonSet;
  readonly session: ClassSession;
  readonly classes: readonly PlanClass[];
  readonly lessonOf: LessonOf;
}

/** The lessons that a session teaches each class; and the next story, for everybody. */
export function planLessonSet({
  week: set,
  session,
  classes,
  lessonOf,
  ...facts
}: PlanLessonsRequest): LessonSet {
  const ofTracks = lessonsOfTracks(facts, classes, session);
  // Before the course starts only a plan can bring lessons.
  const hasLessons = set.slots.WHOLE || TRACKS.some(track => ofTracks[track]);
  if (!hasLessons) return set;
  return withLessons(set, { WHOLE: storyOfSession(facts, session), ...ofTracks }, lessonOf);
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
