import { isOneOf } from '../../../../base/fields.ts';
import type { ThemePackId } from '../../../model/club-constants.ts';
import type { LessonId } from '../../../model/lesson-ids.ts';
import type { ClubTier } from '../../../model/tiers.ts';
import { SLOT_KEYS, type SlotKey, TRACKS, type Track } from '../../../model/tracks.ts';
import { type LessonSet, lessonForTier } from '../../calendar/lesson-sets.ts';
import { CARD_TRACKS } from '../../cards/mission-cards.ts';
import type { LessonScript } from '../../lesson/lesson-script.ts';
import { isCloseToShow, isShowDay } from '../../lesson/lesson-stages.ts';
import type { PlanBlock } from '../lesson-plan.ts';
import { isPerClassLessonBlock } from './block-lessons.ts';

/** The lesson of the whole club and of each track. */
export type LessonsBySlot = LessonSet['lessons'];
export type LessonLookup = (pack: ThemePackId, lesson: LessonId) => LessonScript | null | undefined;

/** Mentors are taught with the advanced readers. */
export function lessonOfClass(lessons: LessonsBySlot, level: ClubTier): LessonScript | null {
  return lessonForTier({ lessons }, level);
}

/** Stands in for every slot that has no lesson. */
export function firstLesson(lessons: LessonsBySlot): LessonScript | null {
  const slot = SLOT_KEYS.find(key => lessons[key]);
  return slot ? lessons[slot] : null;
}

export function everySlot(lesson: LessonScript | null): LessonsBySlot {
  return { WHOLE: lesson, B1: lesson, B2: lesson, INT: lesson, ADV: lesson };
}

/** The lessons of a block with the one that the plan has chosen for it. */
export function withChosenLesson(
  lessons: LessonsBySlot,
  block: Pick<PlanBlock, 'block_type' | 'only'>,
  chosen: LessonScript | null,
): LessonsBySlot {
  // In what all do together, each class still has the words and books of its own lesson.
  const isTogether = !block.only && !isPerClassLessonBlock(block);
  if (!chosen || !isTogether) return everySlot(chosen);
  const isShow = block.block_type === 'learning_game' && isShowDay(chosen.lesson_id);
  return { ...(isShow ? joiningShow(lessons, chosen) : lessons), WHOLE: chosen };
}

/**
 * Each family makes a card of nine words, and other lessons have fewer. A class one or two lessons behind can read the
 * show's, and so can the older classes, which may have had theirs.
 */
function joiningShow(lessons: LessonsBySlot, show: LessonScript): LessonsBySlot {
  const joined = TRACKS.filter(track => {
    const own = lessons[track];
    return own && (isOneOf(CARD_TRACKS, track) || isCloseToShow(own.lesson_id));
  });
  return { ...lessons, ...Object.fromEntries(joined.map(track => [track, show])) };
}

/** For what everybody does together: nothing in it follows a level that nobody is in, which may be weeks away. */
export function withoutEmptyLevels(
  lessons: LessonsBySlot,
  empty: readonly ClubTier[],
): LessonsBySlot {
  const others = TRACKS.filter(track => empty.includes(track));
  return { ...lessons, ...Object.fromEntries(others.map(track => [track, lessons.WHOLE])) };
}

export function firstLessonTrack(lessons: LessonsBySlot): SlotKey {
  return TRACKS.find(track => lessons[track]) ?? 'WHOLE';
}

export type LessonIdsByTrack = Readonly<Partial<Record<Track, LessonId>>>;

export function lessonIdsByTrack(lessons: LessonsBySlot): LessonIdsByTrack {
  const known = TRACKS.flatMap(track => {
    const id = lessons[track]?.lesson_id;
    return id ? [[track, id] as const] : [];
  });
  return Object.fromEntries(known);
}

export function lessonIdOfTrack<Fallback>(
  ids: LessonIdsByTrack | null | undefined,
  track: Track,
  fallback: Fallback,
): LessonId | Fallback {
  return ids?.[track] ?? fallback;
}
