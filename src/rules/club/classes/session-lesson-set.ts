import { clubSkinForWeek } from '../../course/calendar/club-cycles.ts';
import {
  type LessonSet,
  type LessonSlots,
  trackLessons,
  trackSlots,
} from '../../course/calendar/lesson-sets.ts';
import type { CalendarConfig } from '../../course/calendar/lesson-slots.ts';
import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import { THEMED_PACKS } from '../../course/lesson/lesson-titles.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import {
  calendarLessonRef,
  classLessonsByTrack,
  type LessonRef,
  sessionLessonOfClass,
  slotOfLesson,
} from '../../course/plan/lessons/block-lessons.ts';
import { calendarStoryFor, nextStory, type PackOf } from '../../course/story/story-sequence.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Team } from '../../model/team.ts';
import { type SlotKey, TRACKS, type Track } from '../../model/tracks.ts';
import { planClasses } from './band-rows.ts';

type LessonOf = (pack: ThemePackId, lesson: LessonId) => LessonScript | null | undefined;

/** The week's lessons as the classes really take them: a class may repeat one or run ahead. */
export function sessionLessonSet(
  seasons: SeasonRegistry,
  config: CalendarConfig,
  week: number,
  sessions: readonly ClassSession[],
  teams: readonly Team[],
  session?: ClassSession | null,
): LessonSet {
  const set = seasons.lessonSetForWeek(config, week);
  if (!set.slots.WHOLE) return set;
  const chosen = classLessonsByTrack({
    config,
    sessions,
    classes: planClasses(teams),
    week,
    pack: set.pack,
    ...(session && { session }),
  });
  return withLessons(set, chosen, seasons.lessonOf);
}

export function levelSlots(
  seasons: SeasonRegistry,
  config: CalendarConfig,
  week: number,
  sessions: readonly ClassSession[],
  teams: readonly Team[],
): LessonSlots {
  return sessionLessonSet(seasons, config, week, sessions, teams).slots;
}

/** The lessons of `levelSlots` for a page that must not load the seasons' texts. */
export function trackLessonsOfWeek(
  config: CalendarConfig,
  week: number,
  sessions: readonly ClassSession[],
  teams: readonly Team[],
): Record<Track, LessonId | null> {
  const slots = trackSlots(config, week);
  if (!slots.WHOLE) return trackLessons(slots);
  const pack = clubSkinForWeek(config, week, THEMED_PACKS);
  const chosen = classLessonsByTrack({ config, sessions, classes: planClasses(teams), week, pack });
  const lesson = (track: Track) => chosen[track]?.lesson ?? null;
  return { B1: lesson('B1'), B2: lesson('B2'), INT: lesson('INT'), ADV: lesson('ADV') };
}

/** The lessons of one session: its plan's, else the calendar's; and the next story for everybody. */
export function planLessonSet({
  week: set,
  config,
  session,
  sessions,
  classes,
  packOf,
  lessonOf,
}: {
  readonly week: LessonSet;
  readonly config: CalendarConfig;
  readonly session: ClassSession;
  readonly sessions: readonly ClassSession[];
  readonly classes: readonly PlanClass[];
  readonly packOf: PackOf;
  readonly lessonOf: LessonOf;
}): LessonSet {
  if (!set.slots.WHOLE) return set;
  const lessonOfTrack = (track: Track): LessonRef | null => {
    const key = classes.find(({ level }) => level === track)?.key ?? track;
    const calendar = calendarLessonRef(config, set.week, track, set.pack);
    return sessionLessonOfClass(session, key, track, calendar);
  };
  return withLessons(
    set,
    {
      WHOLE: nextStory(sessions, session, packOf, calendarStoryFor(config, packOf)),
      B1: lessonOfTrack('B1'),
      B2: lessonOfTrack('B2'),
      INT: lessonOfTrack('INT'),
      ADV: lessonOfTrack('ADV'),
    },
    lessonOf,
  );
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
