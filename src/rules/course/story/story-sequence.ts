import { compareCodeUnits } from '../../../base/compare.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { PACK_CODES, packLessonCode } from '../../model/lesson-codes.ts';
import { LESSON_COUNT, LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import { isUsed } from '../../model/used-session.ts';
import { RELAY_NEXT } from '../calendar/club-cycles.ts';
import { type CalendarConfig, lessonSlot, weeksPutBefore } from '../calendar/lesson-slots.ts';
import { isShowDay } from '../lesson/lesson-stages.ts';
import type { PlanBlock, PlannedLesson } from '../plan/lesson-plan.ts';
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
 * The story that a session tells: the next of the season that the children have not heard. After two missed weeks the
 * calendar says where in the season to go on. `taught` is the lesson of most classes that day, where it is known: it
 * says which season runs, and whether the families come to the show. They are told its story, and on no other day is it
 * told.
 */
export function nextStory(
  sessions: readonly StorySession[],
  session: StorySession,
  packOf: PackOf,
  calendar?: CalendarStory,
  taught: LessonRef | null = null,
): LessonRef {
  const earlier = newestBefore(session, sessions).slice(0, REMEMBERED);
  const heard = earlier.flatMap(held => storiesOfPlan(held, packOf)).slice(0, REMEMBERED);
  const inTurn = toldInTurn(heard);
  const [lastPlanStory] = inTurn;

  const [last] = earlier;
  const ofCalendar = calendar?.(session, last);
  const isBack = ofCalendar && last && !isRecent(last, session);
  const following = lastPlanStory && !isBack ? nextLessonRef(lastPlanStory) : ofCalendar;
  if (!following) return { pack: packOf(session), lesson: 'L01' };
  const first = taught ?? following;
  if (isShowDay(first.lesson)) return first;

  const isOfSeason = ({ pack, lesson }: LessonRef) => pack === first.pack && !isShowDay(lesson);
  if (isBack && isOfSeason(ofCalendar)) return unheardFrom(ofCalendar, heard);
  const told = inTurn.filter(isOfSeason);
  return unheardFrom(told.length > 0 ? nextLessonRef(furthestOf(told)) : first, heard);
}

function newestBefore(
  { cohort_id, session_date }: StorySession,
  sessions: readonly StorySession[],
): StorySession[] {
  return (
    sessions
      .filter(other => other.cohort_id === cohort_id && other.session_date < session_date)
      // A Saturday that fell out told no story, and neither did a second session that a phone made for a day.
      .filter(isUsed)
      .sort((a, b) => compareCodeUnits(b.session_date, a.session_date))
  );
}

/** A story that somebody picked for a day doesn't move the others. Older plans don't say which were picked. */
function toldInTurn(heard: readonly PlannedLesson[]): readonly LessonRef[] {
  const suggested = heard.filter(story => story.suggested);
  return suggested.length > 0 ? suggested : heard;
}

/** At the end of a season those follow that were left out, then the next season's. */
function unheardFrom({ pack, lesson }: LessonRef, heard: readonly LessonRef[]): LessonRef {
  const unheard = LESSON_IDS.filter(
    id => !isShowDay(id) && !heard.some(story => sameLessonRef(story, { pack, lesson: id })),
  );
  const next = unheard.find(id => id >= lesson) ?? unheard[0];
  return next
    ? { pack, lesson: next }
    : unheardFrom({ pack: RELAY_NEXT[pack], lesson: 'L01' }, heard);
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

/** The lessons whose stories a session's plan told, the last one first; library books are no lesson's story. */
function storiesOfPlan(session: StorySession, packOf: PackOf): PlannedLesson[] {
  if (isLessonOfWeek(session)) return [];
  const lessons = new Map(Object.entries(session.club_plan?.lessons ?? {}));
  return wholeClassStoryBlocks(session)
    .reverse()
    .flatMap(block => {
      const book = storyBlockBook(block);
      if (book.src === 'LIBRARY') return [];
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
