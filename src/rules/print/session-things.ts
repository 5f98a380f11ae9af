import { listText } from '../../base/figure-text.ts';
import {
  papersOfSession,
  sheetsText,
  skillCardsOfSession,
} from '../assessment/hub/assessment-blocks.ts';
import { areGroupsTogether, hasGroupLessons } from '../club/classes/group-rounds.ts';
import { hadNoLessonOnDay } from '../club/classes/session-lessons.ts';
import { isClubShow } from '../club/classes/show-families.ts';
import {
  type ClubChildren,
  levelsWithoutChildren,
  mayBeInAnyLevel,
} from '../club/classes/taught-levels.ts';
import { taskSeats } from '../club/run/day-adults.ts';
import { taskInPart } from '../club/run/part-tasks.ts';
import { isLastUse, keptPapersOf } from '../course/cards/kept-papers.ts';
import { CARD_TRACKS } from '../course/cards/mission-cards.ts';
import {
  type LessonScreen,
  type LessonScript,
  SCRIPT_ADULTS,
  screenOf,
} from '../course/lesson/lesson-script.ts';
import {
  type BlockView,
  isScreenId,
  LEFT_GROUP_SCREENS,
} from '../course/plan/block-types/block-catalogue.ts';
import { planClassName } from '../course/plan/classes/plan-classes.ts';
import { sameLessonRef } from '../course/plan/lessons/block-lessons.ts';
import { cardsAtTables } from '../course/run/script-adults.ts';
import {
  BOTTLE_CAPS,
  bringList,
  TEST_WATCH,
  thingsForCards,
  thingsOfNote,
  thingsOfTask,
  withoutRepeats,
} from '../course/run/script-bring-list.ts';
import type { ViewStop } from '../course/run/stop-navigation.ts';
import type { ThemePackId } from '../model/club-constants.ts';
import type { LessonId } from '../model/lesson-ids.ts';
import { shortLevelName } from '../model/levels.ts';
import type { Track } from '../model/tracks.ts';
import { adultsLessonOf } from '../screen/club/club-books.ts';
import {
  type ClubDay,
  childrenInGroups,
  clubViewOf,
  viewsInPlace,
} from '../screen/club/club-day.ts';
import { capsToWriteOn } from './bottle-caps.ts';
import { type LessonCard, lessonCards, withoutTables } from './lesson-cards.ts';
import { partsDayOf } from './script-day.ts';

const BOOK_LEVELS = ['B1', 'B2'] as const;
type BookLevel = (typeof BOOK_LEVELS)[number];

/** A lesson's little book, and what its print page is asked for. */
interface TakeHomeBook {
  readonly name: string;
  /** A level, and its class where the others of the level have other books. */
  readonly readers: string;
  readonly query: {
    readonly pack: ThemePackId;
    readonly level: BookLevel;
    readonly lesson: LessonId;
  };
}

/** All that is printed for a session whose adults have a card with tasks instead of a lesson's. */
export function sessionPrints(
  day: ClubDay,
  isHomeOnPaper: boolean,
  isSkillCheckDue = false,
  isPlacementAsked = false,
): string[] {
  return [
    ...testPrints(day, isSkillCheckDue, isPlacementAsked),
    ...cardsOfDay(day, isHomeOnPaper).map(({ name }) => name),
    ...(hasGroupRounds(day) && isClubShow(day.taught.lessons, day.taught.deciding)
      ? ['Certificates']
      : []),
    ...takeHomeBooks(day, isHomeOnPaper).map(({ name }) => name),
  ];
}

function testPrints(day: ClubDay, isSkillCheckDue: boolean, isPlacementAsked: boolean): string[] {
  const club = { ...day.records, config: day.config };
  const skillCards = skillCardsOfSession(day.run.blocks, isSkillCheckDue);
  return [
    ...papersOfSession(day.run.blocks, club, day.session, isPlacementAsked).flatMap(papers => [
      papers.cards.name,
      sheetsText(papers),
    ]),
    ...(skillCards ? [skillCards.name] : []),
  ];
}

/** Their paper of the group rounds is also their practice at home, as the little book is that of the others. */
export function takeHomeCards(day: ClubDay): LessonCard[] {
  return cardsOfDay(day, true).filter(({ level }) => level);
}

export function levelsWithCards(day: ClubDay): string[] {
  return [...new Set(takeHomeCards(day).map(({ level }) => shortLevelName(level!)))];
}

function viewsOfDay(day: ClubDay) {
  return day.run.stops.flatMap(stop => viewsInPlace(day, stop));
}

/** Without them a lesson waits for the next session. */
function hasGroupRounds(day: ClubDay): boolean {
  return viewsOfDay(day).some(view => view === 'P3' || view === 'P4');
}

function cardsOfDay(day: ClubDay, isHomeOnPaper: boolean): LessonCard[] {
  if (!hasGroupRounds(day)) return [];
  const cards = lessonCards(day.taught.lessons, childrenInGroups(day), day.seasons.mission_cards);
  const hasTables = isHomeOnPaper || !areGroupsTogether(day.config, day.run.blocks);
  return hasTables ? cards : withoutTables(cards);
}

/** The children read or fold them in class, or practise with them at home where no link reaches their families. */
export function takeHomeBooks(day: ClubDay, isHomeOnPaper: boolean): TakeHomeBook[] {
  const views = viewsOfDay(day);
  const isFolded = views.includes('P7');
  const isNewAtHome = (level: BookLevel) =>
    isHomeOnPaper && views.some(isScreenId) && hasLesson(day, level);
  // All fold one, also those who have had no lesson.
  const books = taughtBookLevels(day, isFolded ? day.records : undefined).filter(
    ([level, taught]) => isFolded || isNewAtHome(level) || isReadInClass(views, level, taught),
  );
  // The page for folding shows the same ones.
  return books.flatMap(([level, taught]) =>
    readersOf(day, level, day.taught.readable[level] ?? taught).flatMap(({ readers, lesson }) => {
      const pack = day.seasons.seasonOfLesson(lesson)?.pack;
      if (!pack) return [];
      const query = { pack, level, lesson: lesson.lesson_id };
      return [{ name: `Little book (${readers})`, readers, query }];
    }),
  );
}

/** After a day of stories the families still have the book of the last lesson. */
function hasLesson({ config, records, session, taught }: ClubDay, level: BookLevel): boolean {
  const facts = { config, sessions: records.sessions };
  const classes = taught.classes.filter(cls => cls.level === level);
  return classes.some(cls => !hadNoLessonOnDay(facts, cls, session));
}

/** Buddies read them; and in some lessons a group does, whose adults then bring the sheets. */
function isReadInClass(
  views: readonly BlockView[],
  level: BookLevel,
  lesson: LessonScript,
): boolean {
  const { title } = lesson.minibooks[level];
  if (views.includes('P5') && screenOf(lesson, 'P5')?.big_screen_ui.reading[level] === title) {
    return true;
  }
  const things = lesson.screens.flatMap(screen => Object.values(screen.things ?? {}).flat());
  return views.includes(LEFT_GROUP_SCREENS[level]) && things.some(it => it.includes(`“${title}”`));
}

/** Who takes home the same: a whole level, unless its classes are at different lessons. */
function readersOf({ taught, seasons }: ClubDay, level: Track, ofLevel: LessonScript) {
  const name = shortLevelName(level);
  const classes = taught.readableByClass.filter(({ cls }) => cls.level === level);
  const [first, ...others] = classes;
  if (others.every(({ ref }) => sameLessonRef(ref, first?.ref))) {
    return [{ readers: name, lesson: ofLevel }];
  }
  return classes.flatMap(({ cls, ref }) => {
    const lesson = seasons.lessonOf(ref.pack, ref.lesson);
    return lesson ? [{ readers: `${name} ${planClassName(cls)}`, lesson }] : [];
  });
}

/** What the adults put aside for later lessons, then what they hand out before the children go; null for neither. */
export function takeHomeText(day: ClubDay, isHomeOnPaper: boolean): string | null {
  const withBook = takeHomeBooks(day, isHomeOnPaper).map(({ readers }) => readers);
  const withCards = isHomeOnPaper ? levelsWithCards(day) : [];
  const { kept, done } = papersInUse(day);
  const papers = kept.length > 0 ? 'other papers' : 'papers';
  const things = [
    ...(withBook.length > 0 ? [`the little book (${listText(withBook)})`] : []),
    ...(withCards.length > 0 ? [`the ${papers} from the groups (${listText(withCards)})`] : []),
    ...done.filter(({ level }) => !withCards.includes(level)).map(({ text }) => `the ${text}`),
  ];
  const lines = [
    ...(kept.length > 0
      ? [`Keep in the club for later lessons: ${listText(kept.map(({ text }) => text))}.`]
      : []),
    ...(things.length > 0 ? [`Give each child to take home: ${things.join(' or ')}.`] : []),
  ];
  return lines.length > 0 ? lines.join(' ') : null;
}

/** What the tables write on that day and go on with in a later lesson, or have now finished. */
function papersInUse(day: ClubDay) {
  const absent = levelsWithoutChildren(childrenInGroups(day));
  const tracks = hasGroupRounds(day) ? CARD_TRACKS.filter(track => !absent.includes(track)) : [];
  const papers = tracks.flatMap(track => {
    const taught = day.taught.lessons[track];
    if (!taught) return [];
    return readersOf(day, track, taught).flatMap(({ readers, lesson: { lesson_id } }) =>
      keptPapersOf(track, lesson_id).map(paper => ({
        level: shortLevelName(track),
        text: `${paper.name} (${readers})`,
        isDone: isLastUse(paper, lesson_id),
      })),
    );
  });
  return {
    kept: papers.filter(({ isDone }) => !isDone),
    done: papers.filter(({ isDone }) => isDone),
  };
}

/** What the adults of a session bring, all of them together, in the order of the day. */
export function sessionThings(
  day: ClubDay,
  isSkillCheckDue = false,
  isPlacementAsked = false,
): string[] {
  const things = day.run.stops.flatMap(stop => [
    ...thingsOfNotes(day, stop),
    ...thingsOfLesson(day, stop),
  ]);
  // Some children are tested before or after a session whose plan has no time for it.
  if (testPrints(day, isSkillCheckDue, isPlacementAsked).length > 0) things.push(TEST_WATCH);
  const caps = capsToWriteOn(day, taughtBookLevels(day), !hasGroupRounds(day));
  return withoutRepeats(
    withoutNamedPapers(things).map(thing => (thing === BOTTLE_CAPS ? caps : thing)),
  );
}

/** What the children of a table have written, which they work with in place of a card: `Our own books (ADV)`. */
const OWN_PAPERS = /^Our (.+) \(/;

/** With three adults, the task of A3 has its own name for them. */
function withoutNamedPapers(things: readonly string[]): string[] {
  return things.filter(thing => {
    const papers = OWN_PAPERS.exec(thing)?.[1]?.toLowerCase();
    const isNamed = (other: string) => other !== thing && other.toLowerCase().includes(papers!);
    return !papers || !things.some(isNamed);
  });
}

/** Null once most children are placed, and on a day without lessons, for which nothing is printed by level. */
export function unknownNumbersText({ records, run }: ClubDay): string | null {
  if (!mayBeInAnyLevel(records) || !hasGroupLessons(run.plan)) return null;
  return 'Before the tests nobody knows who is F1, F2, INT or ADV: get a few ready for each.';
}

function thingsOfNotes(day: ClubDay, { view, segment }: ViewStop): string[] {
  const part = day.run.pacing.segments[segment ?? -1];
  const parts = partsDayOf({ club: day });
  if (!part || !parts || isScreenId(view)) return [];
  return taskSeats(parts).flatMap(seat => thingsOfNote(taskInPart(parts, part, seat)));
}

function thingsOfLesson(day: ClubDay, stop: ViewStop): string[] {
  const views = viewsInPlace(day, stop).filter(isScreenId);
  if (!day.set || views.length === 0) return [];
  const facts = {
    lesson_id: null,
    cards: day.seasons.mission_cards,
    absent: levelsWithoutChildren(childrenInGroups(day)),
  };
  const isTogether = areGroupsTogether(day.config, day.run.blocks);
  return views.flatMap(view => {
    const screen = screenOf(adultsLessonOf(day, clubViewOf(day, stop, view), null), view);
    if (!screen) return [];
    return [
      ...SCRIPT_ADULTS.flatMap(adult => thingsOfTask(screen, adult, facts)),
      ...(isTogether ? [] : [...thingsForCards(screen, facts), ...ownPapers(screen, facts.absent)]),
      ...(view === 'P5' || view === 'P7' ? bringList(screen, 'A1', facts) : []),
    ];
  });
}

function ownPapers(screen: LessonScreen, absent: readonly Track[]): string[] {
  if (screen.layout_mode !== 'SPLIT_STATION') return [];
  return cardsAtTables(screen.big_screen_ui.right, absent).filter(name => OWN_PAPERS.test(name));
}

function taughtBookLevels(day: ClubDay, children: ClubChildren = childrenInGroups(day)) {
  const absent = levelsWithoutChildren(children);
  return BOOK_LEVELS.flatMap(level => {
    const lesson = day.taught.lessons[level];
    return lesson && !absent.includes(level) ? [[level, lesson] as const] : [];
  });
}
