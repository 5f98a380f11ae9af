import { compareCodeUnits } from '../../../base/compare.ts';
import { daysOfTheseChildren } from '../../model/childrens-days.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { PACK_CODES, packLessonCode } from '../../model/lesson-codes.ts';
import { LESSON_COUNT, LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import { heldDays } from '../../model/used-session.ts';
import { RELAY_NEXT } from '../calendar/club-cycles.ts';
import { type CalendarConfig, lessonSlot, weeksPutBefore } from '../calendar/lesson-slots.ts';
import { isShowDay, isStorytellersWeek } from '../lesson/lesson-stages.ts';
import { isBookChoice } from '../plan/block-types/block-settings.ts';
import { type BookChoice, MAIN_FIELD } from '../plan/block-types/block-type-record.ts';
import {
  blockSettingValue,
  blockTypeOf,
  type TypesConfig,
  typesOnDay,
} from '../plan/block-types/block-types.ts';
import { typedBlockScreen } from '../plan/block-types/typed-block-screen.ts';
import type { PlanBlock, PlannedLesson } from '../plan/lesson-plan.ts';
import { firstDayOfOthers } from '../plan/lessons/beginners-day.ts';
import {
  furthestOf,
  type LessonRef,
  nextLessonRef,
  sameLessonRef,
} from '../plan/lessons/block-lessons.ts';
import { isLessonOfWeek } from '../plan/session-templates.ts';

/** Of sessions and of stories: a season comes again after the two others, and its stories with it. */
const REMEMBERED = 2 * LESSON_COUNT;

/** Which book a story block tells: the lesson's own, another lesson's or one from the shelf. */
export type StoryBook =
  | { readonly src: 'LESSON'; readonly lesson?: LessonId }
  | { readonly src: 'LIBRARY'; readonly story_id: string };

/** What the story sequence reads of a class session. */
export type StorySession = Pick<
  ClassSession,
  'cohort_id' | 'session_date' | 'week_number' | 'club_plan' | 'timeline_run' | 'ended_at'
> &
  Partial<Pick<ClassSession, 'mode' | 'attendance_records'>>;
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
 * The story that a session tells: the next of the season that the children have not heard. After two missed weeks the
 * calendar says where in the season to go on. `taught` is the lesson of most classes that day, where it is known: it
 * says which season runs, and whether the storytellers have their turn or the families come to the show. Their stories
 * are told then, and on no other day. `config` says which of the club's own blocks tell a story.
 */
export function nextStory(
  sessions: readonly StorySession[],
  session: StorySession,
  packOf: PackOf,
  calendar?: CalendarStory,
  taught: LessonRef | null = null,
  config?: TypesConfig,
): LessonRef {
  const earlier = newestBefore(session, sessions).slice(0, REMEMBERED);
  let heard: readonly PlannedLesson[] = [];
  for (const [i, held] of [...earlier.entries()].reverse()) {
    const before = heard;
    const storyThen = () => storyAfter(before, held, earlier[i + 1], packOf, calendar);
    heard = [...storiesOfPlan(held, packOf, storyThen, config), ...before];
  }
  return storyAfter(heard.slice(0, REMEMBERED), session, earlier[0], packOf, calendar, taught);
}

function storyAfter(
  heard: readonly PlannedLesson[],
  session: StorySession,
  last: StorySession | undefined,
  packOf: PackOf,
  calendar?: CalendarStory,
  taught: LessonRef | null = null,
): LessonRef {
  const inTurn = toldInTurn(heard);
  const [lastPlanStory] = inTurn;

  const ofCalendar = calendar?.(session, last);
  const isBack = ofCalendar && last && !isRecent(last, session);
  const following = lastPlanStory && !isBack ? nextLessonRef(lastPlanStory) : ofCalendar;
  if (!following) return { pack: packOf(session), lesson: 'L01' };
  const first = taught ?? following;
  if (isShowDay(first.lesson)) return first;
  const isHeard = heard.some(story => sameLessonRef(story, first));
  if (isStorytellersWeek(first.lesson) && !isHeard) return first;

  const isOfSeason = ({ pack, lesson }: LessonRef) => pack === first.pack && !hasItsDay(lesson);
  if (isBack && isOfSeason(ofCalendar)) return unheardFrom(ofCalendar, heard);
  const told = inTurn.filter(isOfSeason);
  // Before the season's first story, the lessons would go past one that was left out.
  const leftOut = hiddenStories(last).find(isOfSeason);
  return unheardFrom(told.length > 0 ? nextLessonRef(furthestOf(told)) : (leftOut ?? first), heard);
}

function hasItsDay(lesson: LessonId): boolean {
  return isShowDay(lesson) || isStorytellersWeek(lesson);
}

function hiddenStories(session: StorySession | undefined): LessonRef[] {
  const { blocks = [], lessons = {} } = session?.club_plan ?? {};
  const entries = new Map(Object.entries(lessons));
  return blocks
    .filter(({ block_type, enabled, only }) => block_type === 'storytelling' && !enabled && !only)
    .flatMap(({ instance_id }) => lessonOfStory(entries, instance_id) ?? []);
}

function newestBefore(
  session: StorySession,
  sessions: readonly StorySession[],
): readonly StorySession[] {
  const { cohort_id, session_date } = session;
  const earlier = sessions.filter(
    other => other.cohort_id === cohort_id && other.session_date < session_date,
  );
  // On a day that was only checked in nobody knows of a story, but the club hasn't been away.
  const newestFirst = heldDays(earlier).sort((a, b) =>
    compareCodeUnits(b.session_date, a.session_date),
  );
  return firstDayOfOthers(session, sessions) ? [] : daysOfTheseChildren(session, newestFirst);
}

/** A story that somebody picked for a day doesn't move the others. Older plans don't say which were picked. */
function toldInTurn(heard: readonly PlannedLesson[]): readonly LessonRef[] {
  const suggested = heard.filter(story => story.suggested);
  return suggested.length > 0 ? suggested : heard;
}

/** At the end of a season those follow that were left out, then the next season's. */
function unheardFrom({ pack, lesson }: LessonRef, heard: readonly LessonRef[]): LessonRef {
  const unheard = LESSON_IDS.filter(
    id => !hasItsDay(id) && !heard.some(story => sameLessonRef(story, { pack, lesson: id })),
  );
  const next = unheard.find(id => id >= lesson) ?? unheard[0];
  return next
    ? { pack, lesson: next }
    : unheardFrom({ pack: RELAY_NEXT[pack], lesson: 'L01' }, heard);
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

/** The lessons whose stories a session's plan told, the last one first; library books are no lesson's story. */
function storiesOfPlan(
  session: StorySession,
  packOf: PackOf,
  storyThen: () => LessonRef,
  configNow: TypesConfig,
): PlannedLesson[] {
  if (isLessonOfWeek(session)) return [];
  const config = typesOnDay(configNow, session.session_date);
  const blocks = session.club_plan?.blocks ?? [];
  const lessons = new Map(Object.entries(session.club_plan?.lessons ?? {}));
  return blocks
    .filter(block => block.enabled && !block.only && isStoryBlock(config, block))
    .reverse()
    .flatMap(block => {
      const book = storyBlockBook(block, config);
      if (book.src === 'LIBRARY') return [];
      if (block.block_type !== 'storytelling') {
        // Only the questions about it have an entry.
        const asked = blocks.find(
          ({ block_type, only, instance_id }) =>
            block_type === 'tiered_qa' &&
            !only &&
            storyBlockBefore(blocks, instance_id, config) === block,
        );
        return lessons.get(asked?.instance_id ?? '') ?? { ...storyThen(), suggested: true };
      }
      const planned = lessonOfStory(lessons, block.instance_id);
      if (!book.lesson) return planned ?? [];
      return { pack: planned?.pack ?? packOf(session), lesson: book.lesson };
    });
}

/**
 * The lesson given to a story block for everybody; else the first class's, because plans list the
 * youngest first and the big screen tells their story.
 */
function lessonOfStory(
  lessons: ReadonlyMap<string, PlannedLesson | null>,
  id: string,
): PlannedLesson | null | undefined {
  const firstClassKey = [...lessons.keys()].find(key => key.startsWith(`${id}@`)) ?? id;
  return [id, `${id}@B1`, firstClassKey]
    .map(key => lessons.get(key))
    .find(ref => ref !== undefined);
}

/** At most one week lies between them. Sessions of older devices may lack their week. */
function isRecent(last: StorySession, session: StorySession): boolean {
  const [from, to] = [last.week_number, session.week_number] as (number | undefined)[];
  return from === undefined || to === undefined || from >= to - 2;
}
