import { compareCodeUnits } from '../../../base/compare.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { PACK_CODES, packLessonCode } from '../../model/lesson-codes.ts';
import { type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import { isUsed } from '../../model/used-session.ts';
import { type CalendarConfig, lessonSlot, weeksPutBefore } from '../calendar/lesson-slots.ts';
import type { PlanBlock } from '../plan/lesson-plan.ts';
import {
  furthestOf,
  type LessonRef,
  nextLessonRef,
  sameDay,
} from '../plan/lessons/block-lessons.ts';

/** Which book a story block tells: the lesson's own, another lesson's or one from the shelf. */
export type StoryBook =
  | { readonly src: 'LESSON'; readonly lesson?: LessonId }
  | { readonly src: 'LIBRARY'; readonly story_id: string };

/** What the story sequence reads of a class session. */
export type StorySession = Pick<
  ClassSession,
  'cohort_id' | 'session_date' | 'week_number' | 'club_plan' | 'timeline_run' | 'ended_at'
> &
  Partial<Pick<ClassSession, 'mode'>>;
export type PackOf = (session: StorySession) => ThemePackId;
export type CalendarStory = (session: StorySession, last?: StorySession) => LessonRef | null;

/** The story of the week's whole-class lesson; null before the course starts. */
export function calendarStoryFor(config: CalendarConfig, packOf: PackOf): CalendarStory {
  return (session, last) => {
    const week_number = session.week_number - weeksPutBefore(config, last ?? session);
    const slot = lessonSlot(config, week_number, 'WHOLE');
    return slot && { pack: packOf({ ...session, week_number }), lesson: slot.lesson };
  };
}

/**
 * The story that a session tells: the one after the last story told. With a calendar that is so
 * across one missed week; after a longer break the calendar decides again.
 */
export function nextStory(
  sessions: readonly StorySession[],
  session: StorySession,
  packOf: PackOf,
  calendar?: CalendarStory,
): LessonRef {
  const earlier = sessions
    .filter(
      ({ cohort_id, session_date }) =>
        cohort_id === session.cohort_id && session_date < session.session_date,
    )
    // A Saturday that fell out told no story, and neither did a second session that a phone made for a day.
    .filter(isUsed)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));

  const deciding = earlier.find(candidate =>
    calendar ? !toldOnlyLibraryBooks(candidate) : lastPlanStory(candidate, packOf) !== null,
  );
  const told = deciding
    ? sameDay(earlier, deciding).flatMap(held => lastPlanStory(held, packOf) ?? [])
    : [];
  const leadsOn = deciding && (!calendar || isRecent(deciding, session));
  if (told.length > 0 && leadsOn) return nextLessonRef(furthestOf(told));
  return calendar?.(session, deciding) ?? { pack: packOf(session), lesson: 'L01' };
}

export function storyBlockBook(block: PlanBlock | null | undefined): StoryBook {
  if (block?.block_type !== 'storytelling') return { src: 'LESSON' };
  const { book, story } = block.content ?? {};
  if (book?.src === 'LIBRARY') return { src: 'LIBRARY', story_id: book.story_id };
  return story ? { src: 'LESSON', lesson: story } : { src: 'LESSON' };
}

export function libraryStoryId(block: PlanBlock): string | null {
  const book = storyBlockBook(block);
  return book.src === 'LIBRARY' ? book.story_id : null;
}

/** The story block that a later block goes on from: one for every class or for the same class. */
export function storyBlockBefore(
  blocks: readonly PlanBlock[] | null | undefined,
  instanceId: string | null | undefined,
): PlanBlock | null {
  const at = blocks?.findIndex(({ instance_id }) => instance_id === instanceId) ?? -1;
  const block = blocks?.[at];
  if (!blocks || !block) return null;
  const serves = ({ block_type, enabled, only }: PlanBlock) =>
    block_type === 'storytelling' && enabled && (!only || only === block.only);
  return blocks.slice(0, at).findLast(serves) ?? null;
}

/** `Story A3` */
export function storyName(pack: ThemePackId, lesson: LessonId): string {
  return `Story ${PACK_CODES[pack].slice(1)}${lessonNumber(lesson)}`;
}

/** `SA-L03` */
export const storyKey = packLessonCode;

export function nextStoryLine(
  { pack, lesson }: LessonRef,
  title = '',
  isAfterLast = false,
): string {
  const quoted = title.trim() && ` “${title.trim()}”`;
  const why = isAfterLast ? 'after last time' : 'this week’s story';
  return `Next story: ${storyName(pack, lesson)}${quoted} (${why})`;
}

/** The lesson whose story a session's plan told last; library books are no lesson's story. */
function lastPlanStory(session: StorySession, packOf: PackOf): LessonRef | null {
  const lessons = new Map(Object.entries(session.club_plan?.lessons ?? {}));
  for (const block of wholeClassStoryBlocks(session).reverse()) {
    const book = storyBlockBook(block);
    if (book.src === 'LIBRARY') continue;
    const planned = lessonOfStory(lessons, block.instance_id);
    if (book.lesson) return { pack: planned?.pack ?? packOf(session), lesson: book.lesson };
    if (planned) return planned;
  }
  return null;
}

/**
 * The lesson given to a story block for everybody; else the first class's, because plans list the
 * youngest first and the big screen tells their story.
 */
function lessonOfStory(
  lessons: ReadonlyMap<string, LessonRef | null>,
  id: string,
): LessonRef | null | undefined {
  const firstClassKey = [...lessons.keys()].find(key => key.startsWith(`${id}@`)) ?? id;
  return [id, `${id}@B1`, firstClassKey]
    .map(key => lessons.get(key))
    .find(ref => ref !== undefined);
}

function toldOnlyLibraryBooks(session: StorySession): boolean {
  const blocks = wholeClassStoryBlocks(session);
  return blocks.length > 0 && blocks.every(block => libraryStoryId(block) !== null);
}

function wholeClassStoryBlocks({ club_plan }: StorySession): PlanBlock[] {
  return (club_plan?.blocks ?? []).filter(
    ({ block_type, enabled, only }) => block_type === 'storytelling' && enabled && !only,
  );
}

/** At most one week lies between them. Sessions of older devices may lack their week. */
function isRecent(last: StorySession, session: StorySession): boolean {
  const [from, to] = [last.week_number, session.week_number] as (number | undefined)[];
  return from === undefined || to === undefined || from >= to - 2;
}
