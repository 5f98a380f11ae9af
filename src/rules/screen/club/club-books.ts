import { isOneOf } from '../../../base/fields.ts';
import { mayHaveBookCircle, withoutBookCircle } from '../../club/classes/book-circle.ts';
import { nobodyYetNotes, oneTableNotes, tablesInPairs } from '../../club/classes/empty-classes.ts';
import {
  helpWithShapes,
  isForEmptyShapes,
  pairsAtTables,
  withEmptyClasses,
  withoutEmptyShapes,
} from '../../club/classes/one-table.ts';
import { notesBesideOneClass } from '../../club/classes/part-of-one-class.ts';
import { type BlockBook, bookOfBlock, noLessonNotes } from '../../club/classes/session-blocks.ts';
import { isClubShow, waitsWithoutFamilies } from '../../club/classes/show-families.ts';
import { levelsOfOneChild, levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import { lessonOutline } from '../../course/calendar/course-outline.ts';
import { CARD_TRACKS, type CardTrack, findMissionCard } from '../../course/cards/mission-cards.ts';
import {
  type LessonScreen,
  type LessonScript,
  type ScriptAdult,
  screenOf,
} from '../../course/lesson/lesson-script.ts';
import { isShowDay } from '../../course/lesson/lesson-stages.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import { type BlockView, isScreenId } from '../../course/plan/block-types/block-catalogue.ts';
import { lessonWithUsualGame } from '../../course/plan/lessons/applied-game.ts';
import { twoAdultLesson } from '../../course/plan/lessons/applied-lesson.ts';
import type { AppliedBlock } from '../../course/plan/lessons/setting-effects.ts';
import { textForTable } from '../../course/plan/lessons/table-texts.ts';
import { NO_A3_MARKER } from '../../course/plan/staff-note-texts.ts';
import { oneAdultLesson } from '../../course/run/one-adult.ts';
import { type OnlyChild, onlyChildNote } from '../../course/run/only-child.ts';
import { ADULT_SEATS } from '../../course/run/script-adults.ts';
import { withLibraryBook } from '../../course/story/library-lesson.ts';
import type { LessonStory } from '../../course/story/library-stories.ts';
import {
  BOOK_MISSING_TEXT,
  BOOK_NOT_APPROVED_TEXT,
  libraryStoryQuestions,
  libraryStoryToLessonStory,
  PICTURE_BOOK_LABEL,
  withoutGlosses,
} from '../../course/story/library-stories.ts';
import { type QuestionDeck, questionCardDeck } from '../../course/story/story-questions.ts';
import { fieldBook } from '../../course/story/story-sequence.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { shortLevelName } from '../../model/levels.ts';
import { TRACK_NAMES, type Track } from '../../model/tracks.ts';
import { type OpenedStory, storyImageUrl } from '../../stories/story-entry.ts';
import { storyReviewStatus } from '../../stories/story-reviews.ts';
import {
  askedInView,
  type ClubDay,
  type ClubView,
  contentOf,
  idleAtScreen,
  levelsNotInView,
} from './club-day.ts';
import type { StageSlot } from './stage-slot.ts';

/** The library story that a view shows or asks about, or that the adults are told of. */
export function wantedStoryId(day: ClubDay, shown: ClubView): string | null {
  const book = bookOfView(day, shown);
  if (book.src === 'LIBRARY') return book.story_id;
  return (shown.block && fieldBook(day.config, shown.block)?.story_id) ?? null;
}

export function bookOfView(day: ClubDay, { block }: Pick<ClubView, 'block'>): BlockBook {
  return bookOfBlock(day.taught, day.run.blocks, block);
}

/** A plan may name any story: only one that the club has approved, as it is now, is projected. */
export function approvedStory(
  opened: OpenedStory | null,
  { story_reviews }: ClubConfig,
): OpenedStory | null {
  return opened && storyReviewStatus(opened.pack, story_reviews) === 'APPROVED' ? opened : null;
}

/** A library book; a quiet card while it opens, and when it is missing or not approved. */
export function librarySlotOf({ view, block }: ClubView, book: OpenedStory | null): StageSlot {
  if (!book) return { kind: 'CARD', card: { title: PICTURE_BOOK_LABEL, lines: [] }, quiet: true };
  const story = lessonStoryOf(book);
  const hidesIgbo = view === 'P2' && block?.content?.igbo_gloss === false;
  return { kind: 'STORY', story: hidesIgbo ? withoutGlosses(story) : story };
}

export function questionDeckOf(
  day: ClubDay,
  shown: ClubView,
  book: OpenedStory | null,
): QuestionDeck {
  const chips = askedInView(day, shown);
  const { qa } = shown.content;
  const asked = bookOfView(day, shown);
  if (asked.src === 'LESSON') return questionCardDeck(asked.lesson ?? day.dayLesson, qa, chips);
  if (!book) return { story_title: PICTURE_BOOK_LABEL, cover: null, cards: [] };
  return libraryStoryQuestions(lessonStoryOf(book), book.pack, qa, chips);
}

/** The view's lesson as the adults need it: their words are about the book that the class sees. */
export function adultsLessonOf(
  day: ClubDay,
  shown: ClubView,
  opened: OpenedStory | null,
  content = shown.content,
): LessonScript {
  const lesson = lessonOfBook(day, shown, opened, content);
  return day.isAlone
    ? oneAdultLesson(
        lesson,
        levelsWithoutChildren(shown.children),
        shown.block,
        levelsOfOneChild(shown.children, day.session),
      )
    : lesson;
}

function lessonOfBook(
  day: ClubDay,
  shown: ClubView,
  opened: OpenedStory | null,
  content: AppliedBlock,
): LessonScript {
  if (shown.view !== 'P2' && shown.view !== 'QA') {
    const lesson = withoutFamilies(day, shown, content.lesson);
    if (shown.oneClass && shown.view === 'P6') return forOneClass(day, shown, lesson);
    const told = withoutMentors(day, shown, withTaskAfterShow(day, shown, lesson));
    return withoutIdleClasses(day, shown, withOtherLessons(day, shown, told));
  }
  const told = withToldBook(day, shown, opened, content.lesson);
  return shown.oneClass ? forOneClass(day, shown, told) : told;
}

function withToldBook(
  day: ClubDay,
  shown: ClubView,
  opened: OpenedStory | null,
  lesson: LessonScript,
): LessonScript {
  const book = bookOfView(day, shown);
  if (book.src === 'LIBRARY') {
    const shownBook = approvedStory(opened, day.config)?.pack ?? null;
    const whyNot = opened ? BOOK_NOT_APPROVED_TEXT : BOOK_MISSING_TEXT;
    return withLibraryBook(lesson, shownBook, whyNot);
  }
  const { tiered_qa } = book.lesson ?? day.dayLesson;
  return { ...lesson, tiered_qa };
}

/**
 * The show's game can come again: on a day without new lessons, or for a class that is behind. Nobody has invited the
 * families then.
 */
function withoutFamilies(
  { taught }: ClubDay,
  { view, block, lessons, atScreen }: ClubView,
  lesson: LessonScript,
): LessonScript {
  const isOfShow = view === 'P6' && isShowDay(lessons.WHOLE?.lesson_id);
  if (!isOfShow || block?.staff_notes || isClubShow(taught.lessons, taught.deciding)) return lesson;
  const usual = lessonWithUsualGame(lesson, atScreen.season.lessons);
  return screenOf(lesson, view)?.teacher_actions.A3 === '' ? twoAdultLesson(usual) : usual;
}

/** The adults read nothing about the classes that do something else meanwhile. */
function forOneClass(
  { run, records }: ClubDay,
  shown: ClubView,
  lesson: LessonScript,
): LessonScript {
  const others = levelsNotInView(shown);
  const beside = notesBesideOneClass(shown.block, records, run.staff_mode);
  return withTasks(
    lesson,
    shown.view,
    (task, adult) => beside[ADULT_SEATS[adult]] ?? withoutEmptyShapes(task, others),
  );
}

/** A club without mentors has no Book Circle to give tasks to. */
function withoutMentors(
  { session, records }: ClubDay,
  { view }: ClubView,
  lesson: LessonScript,
): LessonScript {
  const isGroupRound = view === 'P3' || view === 'P4';
  if (!isGroupRound || mayHaveBookCircle(records.students, session)) return lesson;
  return withTasks(lesson, view, withoutBookCircle);
}

const AT_OTHER_LESSON = {
  B1: 'F1 is at another lesson: leave these caps out of its bags',
  INT: 'INT is at another lesson: lay out what its card asks for',
  ADV: 'ADV is at another lesson: lay out what its card asks for',
} as const;

/** What A3 gets ready before the start goes by the lesson of most classes. One at another lesson needs other things. */
function withOtherLessons(
  { seasons }: ClubDay,
  { view, block, lessons, children }: ClubView,
  lesson: LessonScript,
): LessonScript {
  const empty = levelsWithoutChildren(children);
  const others = (['B1', ...CARD_TRACKS] as const).filter(
    track => !empty.includes(track) && lessons[track] !== lessons.WHOLE,
  );
  if (view !== 'P1' || others.length === 0) return lesson;
  const isFor = (thing: string, track: Track) => thing.includes(TRACK_NAMES[track]);
  const ownThings = (track: Track) => {
    const own = lessons[track] && screenOf(lessons[track], view);
    return own?.things?.A3?.filter(thing => isFor(thing, track)) ?? [];
  };
  const notes = others
    .filter(track => getsOtherThings(track, lessons, seasons))
    .map(track => `${[AT_OTHER_LESSON[track], ...ownThings(track)].join(' and ')}.`);
  const isOfLesson = (task: string, adult: ScriptAdult) =>
    adult === 'A3' ? !block?.staff_notes?.T3 : task.includes(NO_A3_MARKER);
  const told = withTasks(lesson, view, (task, adult) =>
    isOfLesson(task, adult) ? [task, ...notes].join(' ') : task,
  );
  const thingsOf = (named: readonly string[] = []) => [
    ...named.filter(thing => !others.some(track => isFor(thing, track))),
    ...others.flatMap(ownThings),
  ];
  return {
    ...told,
    screens: told.screens.map(screen => {
      if (screen.screen_id !== view) return screen;
      const { A1 = [], A2, A3 } = screen.things ?? {};
      return { ...screen, things: { A1, A2: thingsOf(A2), A3: thingsOf(A3) } };
    }),
  };
}

/** Whether A3 has something to get ready for the class, or would by the lesson of most. */
function getsOtherThings(
  track: keyof typeof AT_OTHER_LESSON,
  { WHOLE: ofMost, [track]: own }: ClubView['lessons'],
  { mission_cards }: SeasonRegistry,
): boolean {
  if (track === 'B1') {
    // A sound of two letters has a big cap.
    const { sounds = [] } = lessonOutline(track, ofMost?.lesson_id) ?? {};
    return sounds.some(sound => sound.length > 1);
  }
  const tables = own && screenOf(own, 'P3')?.big_screen_ui.right;
  const card = tables && findMissionCard(mission_cards, track, tables[track].card_id);
  const isNamed = (lesson: LessonScript | null) =>
    lesson && screenOf(lesson, 'P1')?.teacher_actions.A3.includes(TRACK_NAMES[track]);
  return Boolean(card?.materials.length || isNamed(ofMost) || isNamed(own));
}

/** A class that has its show a week later than the others has nobody to watch it with. */
function withTaskAfterShow(
  { taught }: ClubDay,
  { view, block, lessons, atScreen }: ClubView,
  lesson: LessonScript,
): LessonScript {
  const waiting = atScreen.track === 'B1' ? 'B2' : 'B1';
  const isIdle = atScreen.track && waitsWithoutFamilies(lessons, taught.deciding, waiting);
  if (!isIdle || block?.staff_notes?.T2) return lesson;
  const task = `${shortLevelName(waiting)}: in pairs they build words with bottle caps.`;
  const taskOf = (text: string, adult: ScriptAdult) => {
    const [, ...takenOver] = text.split(NO_A3_MARKER);
    return adult === 'A2' ? [task, ...takenOver].join(NO_A3_MARKER) : text;
  };
  return withTasks(lesson, view, taskOf, { [waiting]: 'Build words with your partner.' });
}

function withTasks(
  lesson: LessonScript,
  view: BlockView,
  change: (task: string, adult: ScriptAdult) => string,
  ofClasses: LessonScreen['student_actions'] = {},
): LessonScript {
  const changed = ({ A1, A2, A3 }: Readonly<Record<ScriptAdult, string>>) => ({
    A1: change(A1, 'A1'),
    A2: change(A2, 'A2'),
    A3: change(A3, 'A3'),
  });
  return {
    ...lesson,
    screens: lesson.screens.map(screen => {
      if (screen.screen_id !== view) return screen;
      const { teacher_actions, teacher_cues, student_actions } = screen;
      return {
        ...screen,
        student_actions: { ...student_actions, ...ofClasses },
        teacher_actions: changed(teacher_actions),
        ...(teacher_cues && { teacher_cues: changed(teacher_cues) }),
      };
    }),
  };
}

/**
 * An adult whose classes have no children yet, or no lesson, reads that in place of the task, and has nothing
 * to get ready for them.
 */
function withoutIdleClasses(day: ClubDay, shown: ClubView, lesson: LessonScript): LessonScript {
  const { run, config, session, taught } = day;
  const { view, block, isNobodyAtScreen, children } = shown;
  const empty = levelsWithoutChildren(children);
  const others = levelsNotInView(shown);
  const idle = idleAtScreen(shown);
  const ofOne = levelsOfOneChild(children, session);
  const isUsual = empty.length === 0 && ofOne.length === 0 && !idle;
  if (!block || (isUsual && !block.only)) return lesson;
  const { plan, blocks, staff_mode } = run;
  const runPlan = { ...plan, blocks, staff_mode, blockTypes: config };
  const notes = {
    ...noLessonNotes(taught, block),
    ...nobodyYetNotes(runPlan, block, children),
  };
  const oneTable = oneTableNotes(runPlan, block, children);
  const inPairs = tablesInPairs(children);
  const isGroupRound = block.block_type === 'station_split';
  const standsIn = staff_mode === '2_ADULTS' && Boolean(oneTable.T1 || oneTable.T2);
  const withA3 = standsIn
    ? withoutMentors(day, shown, contentOf(day, shown, '3_ADULTS').lesson)
    : lesson;
  const ofA3 = isScreenId(view) ? screenOf(withA3, view) : undefined;
  const mended = (
    texts: Readonly<Record<ScriptAdult, string>>,
    atTables: string | undefined,
    isShort = false,
  ) => {
    const textOf = (adult: ScriptAdult) => {
      const seat = ADULT_SEATS[adult];
      const [note, stays] = [notes[seat], oneTable[seat]];
      if (!isGroupRound && !note && !stays) {
        const isAway = adult === 'A3' && staff_mode === '2_ADULTS';
        return block.staff_notes?.[seat]
          ? texts[adult]
          : taskTogether(texts[adult], empty, isAway ? '' : helpWithShapes(empty));
      }
      const [own = '', ...takenOver] = texts[adult].split(NO_A3_MARKER);
      if (isGroupRound && block.only) return note ?? own;
      const led = CARD_TRACKS.filter(track => shown.seatClasses[seat]?.includes(track));
      const atTable = stays && atTables && textForLed(atTables, led);
      // A3 knows the tables, and hears of a single child with the cards; one adult alone with what comes first.
      const single = day.isAlone ? [] : notesOfOne(ofOne, led);
      const told = standsIn ? [stays, ...single] : [!isShort && stays];
      const task = atTable ? [atTable, ...told].filter(Boolean).join(' ') : (note ?? own);
      // What A2 takes over from A3 is for other classes.
      const ofOthers = takenOver.flatMap(text => pairsAtTables(text, inPairs, ofOne) ?? []);
      return [task, ...ofOthers].join(NO_A3_MARKER);
    };
    return { A1: textOf('A1'), A2: textOf('A2'), A3: textOf('A3') };
  };
  return {
    ...lesson,
    screens: lesson.screens.map(screen => {
      if (screen.screen_id !== view) return screen;
      const { teacher_actions, teacher_cues, things = {} } = screen;
      const student_actions = { ...screen.student_actions };
      for (const level of idle ? [...others, idle] : others) delete student_actions[level];
      const adults = {
        student_actions,
        teacher_actions: mended(teacher_actions, ofA3?.teacher_actions.A3),
        ...(teacher_cues && { teacher_cues: mended(teacher_cues, ofA3?.teacher_cues?.A3, true) }),
        ...(standsIn && {
          things: { ...things, A1: [...(things.A1 ?? []), ...(things.A3 ?? [])] },
        }),
      };
      if (screen.layout_mode !== 'SPLIT_STATION' || !(isNobodyAtScreen || idle)) {
        return { ...screen, ...adults };
      }
      const { left, right } = screen.big_screen_ui;
      const big_screen_ui = { left: { ...left, widgets: [] }, right };
      return { ...screen, ...adults, big_screen_ui };
    }),
  };
}

/** What an adult does while everybody is together; `help` where all of it was for groups that the screen leaves out. */
function taskTogether(text: string, empty: readonly Track[], help: string): string {
  const tasks = text.split(NO_A3_MARKER).filter(task => !isForEmptyShapes(task, empty));
  if (tasks.length === 0) return help;
  return withEmptyClasses(withoutEmptyShapes(tasks.join(NO_A3_MARKER), empty), empty);
}

/** What A3 does at the tables, for an adult who leads them or one of them. */
function textForLed(text: string, [table, other]: readonly CardTrack[]): string {
  return table && !other ? textForTable(text, table) : text;
}

function notesOfOne(ofOne: readonly OnlyChild[], led: readonly CardTrack[]): string[] {
  const single = ofOne.filter(({ level }) => isOneOf(led, level));
  if (single.length === 0) return [];
  // The other table has an adult of its own.
  const apart = led.length === 1 ? single.map(child => ({ ...child, partner: null })) : single;
  return [onlyChildNote(apart, 'works with you')];
}

function lessonStoryOf(book: OpenedStory): LessonStory {
  return libraryStoryToLessonStory(book.pack, name => storyImageUrl(book, name));
}
