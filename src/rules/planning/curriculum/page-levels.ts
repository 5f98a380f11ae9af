import { isOneOf } from '../../../base/fields.ts';
import type { SoundTrack } from '../../course/board/sound-cards.ts';
import type { LessonRef } from '../../course/plan/lessons/block-lessons.ts';
import { storyName } from '../../course/story/story-sequence.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { forEachTrack, TRACK_NAMES, TRACKS, type Track } from '../../model/tracks.ts';
import { lessonIdOrNull } from './lesson-order.ts';

/** A lesson has a page for each track, and one for what all classes share. */
export const PAGE_LEVELS = [...TRACKS, 'SHARED'] as const;
export type PageLevel = (typeof PAGE_LEVELS)[number];

export const PAGE_LEVEL_NAMES: Readonly<Record<PageLevel, string>> = {
  ...TRACK_NAMES,
  SHARED: 'Shared',
};

/** The lesson that each level has at present. */
export type LevelLessons = Readonly<Record<PageLevel, LessonId | null>>;

/** Of what the classes take next, the lessons of one pack. */
export function levelLessons(
  next: Readonly<Record<Track, LessonRef | null>> | null,
  pack: ThemePackId,
): LevelLessons {
  const lessonOf = (track: Track) => {
    const ref = next?.[track];
    return ref?.pack === pack ? ref.lesson : null;
  };
  return { ...forEachTrack(lessonOf), SHARED: null };
}

export function levelLessonOr(
  level: PageLevel,
  lessons: LevelLessons,
  fallback: LessonId,
): LessonId {
  return lessons[level] ?? fallback;
}

/** What the address asks for, else the level shown last with the lesson that it has now. */
export function pageLevelAndLesson(
  address: { readonly lesson: string | null; readonly level: string | null },
  storedLevel: string | null,
  lessons: LevelLessons,
): { readonly level: PageLevel; readonly lesson: LessonId } {
  const level = pageLevelOf(address.level) ?? pageLevelOf(storedLevel) ?? 'B1';
  return { level, lesson: lessonIdOrNull(address.lesson) ?? levelLessonOr(level, lessons, 'L01') };
}

export function isFundamentalLevel(level: string): level is SoundTrack {
  return level === 'B1' || level === 'B2';
}

/** `SA-F1-L03`, or the story's name for the shared page. */
export function pageCode(pack: ThemePackId, level: PageLevel | 'MENTOR', lesson: LessonId): string {
  return level === 'SHARED' ? storyName(pack, lesson) : lessonCode(pack, level, lesson);
}

function pageLevelOf(text: string | null): PageLevel | null {
  if (text === 'WHOLE') return 'SHARED';
  if (text === 'MENTOR') return 'ADV';
  return isOneOf(PAGE_LEVELS, text) ? text : null;
}
