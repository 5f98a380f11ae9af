import { compareCodeUnits } from '../../../base/compare.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { PACK_CODES, packLessonCode } from '../../model/lesson-codes.ts';
import { type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import { type CalendarConfig, lessonSlot } from '../calendar/lesson-slots.ts';
import { isBookChoice } from '../plan/block-types/block-settings.ts';
import { type BookChoice, MAIN_FIELD } from '../plan/block-types/block-type-record.ts';
import {
  blockSettingValue,
  blockTypeOf,
  type TypesConfig,
} from '../plan/block-types/block-types.ts';
import { typedBlockScreen } from '../plan/block-types/typed-block-screen.ts';
import type { PlanBlock } from '../plan/lesson-plan.ts';
import { type LessonRef, nextLessonRef } from '../plan/lessons/block-lessons.ts';

/** Which book a story block tells: the lesson's own, another lesson's or one from the shelf. */
export type StoryBook =
  | { readonly src: 'LESSON'; readonly lesson?: LessonId }
  | { readonly src: 'LIBRARY'; readonly story_id: string };

/** What the story sequence reads of a class session. */
export type StorySession = Pick<
  ClassSession,
  'cohort_id' | 'session_date' | 'week_number' | 'club_plan'
>;
export type PackOf = (session: StorySession) => ThemePackId;
export type CalendarStory = (session: StorySession) => LessonRef | null;

/** The story of the week's whole-class lesson; null before the course starts. */
export function calendarStoryFor(config: CalendarConfig, packOf: PackOf): CalendarStory {
  return session => {
    const slot = lessonSlot(config, session.week_number, 'WHOLE');
    return slot && { pack: packOf(session), lesson: slot.lesson };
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
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));

  const deciding = earlier.find(candidate =>
    calendar ? !toldOnlyLibraryBooks(candidate) : lastPlanStory(candidate, packOf) !== null,
  );
  const last = deciding && lastPlanStory(deciding, packOf);
  const leadsOn = deciding && (!calendar || isRecent(deciding, session));
  if (last && leadsOn) return nextLessonRef(last);
  return calendar?.(session) ?? { pack: packOf(session), lesson: 'L01' };
}

/** Whether the class hears a book. The club may show one on the big screen in blocks of any type. */
export function isStoryBlock(config: TypesConfig, block: PlanBlock): boolean {
  return block.block_type === 'storytelling' || bookOnScreen(config, block) !== null;
}

export function storyBlockBook(
  block: PlanBlock | null | undefined,
  config?: TypesConfig,
): StoryBook {
  const shown = block ? bookOnScreen(config, block) : null;
  if (shown?.src === 'LIBRARY') return shown;
  if (block?.block_type !== 'storytelling') return { src: 'LESSON' };
  const { book, story } = block.content ?? {};
  if (book?.src === 'LIBRARY') return { src: 'LIBRARY', story_id: book.story_id };
  return story ? { src: 'LESSON', lesson: story } : { src: 'LESSON' };
}

function bookOnScreen(config: TypesConfig, block: PlanBlock): BookChoice | null {
  const screen = typedBlockScreen(config, block);
  return screen?.kind === 'BOOK' ? screen.book : null;
}

/** The library book in the book field of a block of the club's own type, whatever the big screen shows. */
export function fieldBook(
  config: TypesConfig,
  block: PlanBlock,
): Extract<StoryBook, { src: 'LIBRARY' }> | null {
  const value = blockSettingValue(blockTypeOf(config, block), block, MAIN_FIELD);
  return isBookChoice(value) && value.src === 'LIBRARY' ? value : null;
}

export function libraryStoryId(block: PlanBlock, config?: TypesConfig): string | null {
  const book = storyBlockBook(block, config);
  return book.src === 'LIBRARY' ? book.story_id : null;
}

/** The story block that a later block goes on from: one for every class or for the same class. */
export function storyBlockBefore(
  blocks: readonly PlanBlock[] | null | undefined,
  instanceId: string | null | undefined,
  config?: TypesConfig,
): PlanBlock | null {
  const at = blocks?.findIndex(({ instance_id }) => instance_id === instanceId) ?? -1;
  const block = blocks?.[at];
  if (!blocks || !block) return null;
  const serves = (told: PlanBlock) =>
    told.enabled && (!told.only || told.only === block.only) && isStoryBlock(config, told);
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
