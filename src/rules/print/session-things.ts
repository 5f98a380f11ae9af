import { listText } from '../../base/figure-text.ts';
import { papersOfSession, sheetsText } from '../assessment/hub/assessment-blocks.ts';
import { levelsWithoutChildren, taughtLevels } from '../club/classes/taught-levels.ts';
import { taskSeats } from '../club/run/day-adults.ts';
import { taskInPart } from '../club/run/part-tasks.ts';
import { capLabels } from '../course/board/sound-cards.ts';
import { lessonSoundLabels } from '../course/buddies/returnee-helpers.ts';
import { lessonOutline } from '../course/calendar/course-outline.ts';
import { SCRIPT_ADULTS, screenOf } from '../course/lesson/lesson-script.ts';
import { isScreenId } from '../course/plan/block-types/block-catalogue.ts';
import {
  BOTTLE_CAPS,
  bringList,
  thingsForCards,
  thingsOfNote,
  thingsOfTask,
  withoutRepeats,
} from '../course/run/script-bring-list.ts';
import type { ViewStop } from '../course/run/stop-navigation.ts';
import { PHONEMES } from '../course/words/phonemes.ts';
import type { ThemePackId } from '../model/club-constants.ts';
import type { LessonId } from '../model/lesson-ids.ts';
import { shortLevelName } from '../model/levels.ts';
import { adultsLessonOf } from '../screen/club/club-books.ts';
import { type ClubDay, clubViewOf, viewsInPlace } from '../screen/club/club-day.ts';
import { type LessonCard, lessonCards } from './lesson-cards.ts';
import { partsDayOf } from './script-day.ts';

const BOOK_LEVELS = ['B1', 'B2'] as const;
type BookLevel = (typeof BOOK_LEVELS)[number];

/** A lesson's little book, and what its print page is asked for. */
interface TakeHomeBook {
  readonly name: string;
  readonly query: {
    readonly pack: ThemePackId;
    readonly level: BookLevel;
    readonly lesson: LessonId;
  };
}

/** All that is printed for a session whose adults have a card with tasks instead of a lesson's. */
export function sessionPrints(day: ClubDay, isHomeOnPaper: boolean): string[] {
  const club = { ...day.records, config: day.config };
  return [
    ...papersOfSession(day.run.blocks, club, day.session).flatMap(papers => [
      papers.cards.name,
      sheetsText(papers),
    ]),
    ...cardsOfDay(day).map(({ name }) => name),
    ...takeHomeBooks(day, isHomeOnPaper).map(({ name }) => name),
  ];
}

/** Their paper of the group rounds is also their practice at home, as the little book is that of the others. */
export function levelsWithCards(day: ClubDay): string[] {
  const levels = cardsOfDay(day).flatMap(({ level }) => (level ? [shortLevelName(level)] : []));
  return [...new Set(levels)];
}

function cardsOfDay(day: ClubDay): LessonCard[] {
  const hasLesson = day.run.stops.some(stop => viewsInPlace(day, stop).some(isScreenId));
  if (!hasLesson) return [];
  return lessonCards(day.taught.lessons, day.records, day.seasons.mission_cards);
}

/** The children fold them in class, or practise with them at home where no link reaches their families. */
export function takeHomeBooks(day: ClubDay, isHomeOnPaper: boolean): TakeHomeBook[] {
  const views = day.run.stops.flatMap(stop => viewsInPlace(day, stop));
  if (!views.includes('P7') && !(isHomeOnPaper && views.some(isScreenId))) return [];
  return taughtBookLevels(day).flatMap(([level, taught]) => {
    // The page for folding shows the same one.
    const lesson = day.taught.readable[level] ?? taught;
    const pack = day.seasons.seasonOfLesson(lesson)?.pack;
    if (!pack) return [];
    const query = { pack, level, lesson: lesson.lesson_id };
    return [{ name: `Little book (${shortLevelName(level)})`, query }];
  });
}

/** What the adults hand out before the children go; null when nothing goes home. */
export function takeHomeText(day: ClubDay, isHomeOnPaper: boolean): string | null {
  const withBook = takeHomeBooks(day, isHomeOnPaper).map(({ query }) =>
    shortLevelName(query.level),
  );
  const withCards = isHomeOnPaper ? levelsWithCards(day) : [];
  const things = [
    ...(withBook.length > 0 ? [`the little book (${listText(withBook)})`] : []),
    ...(withCards.length > 0 ? [`the papers from the groups (${listText(withCards)})`] : []),
  ];
  return things.length > 0 ? `Give each child to take home: ${things.join(' or ')}.` : null;
}

/** What the adults of a session bring, all of them together, in the order of the day. */
export function sessionThings(day: ClubDay): string[] {
  const things = day.run.stops.flatMap(stop => [
    ...thingsOfNotes(day, stop),
    ...thingsOfLesson(day, stop),
  ]);
  const caps = capsToWriteOn(day);
  return withoutRepeats(things.map(thing => (thing === BOTTLE_CAPS ? caps : thing)));
}

/** Null once somebody is placed. */
export function unknownNumbersText({ records }: ClubDay): string | null {
  if (taughtLevels(records).size > 0) return null;
  return 'Before the tests nobody knows who is F1, F2, INT or ADV: get a few ready for each.';
}

function thingsOfNotes(day: ClubDay, { view, segment }: ViewStop): string[] {
  const part = day.run.pacing.segments[segment ?? -1];
  const parts = partsDayOf({ club: day });
  if (!part || !parts || isScreenId(view)) return [];
  return taskSeats(parts).flatMap(seat => thingsOfNote(taskInPart(parts, part, seat)));
}

function thingsOfLesson(day: ClubDay, stop: ViewStop): string[] {
  if (!day.set) return [];
  const facts = {
    lesson_id: null,
    cards: day.seasons.mission_cards,
    absent: levelsWithoutChildren(day.records),
  };
  return viewsInPlace(day, stop).flatMap(view => {
    if (!isScreenId(view)) return [];
    const screen = screenOf(adultsLessonOf(day, clubViewOf(day, stop, view), null), view);
    if (!screen) return [];
    return [
      ...SCRIPT_ADULTS.flatMap(adult => thingsOfTask(screen, adult, facts)),
      ...thingsForCards(screen, facts),
      ...(view === 'P5' || view === 'P7' ? bringList(screen, 'A1', facts) : []),
    ];
  });
}

/** A class's first bags need every sound that it knows, later ones only what the lesson adds. */
function capsToWriteOn(day: ClubDay): string {
  const added = taughtBookLevels(day).flatMap(([level, { lesson_id }]) => {
    const caps =
      lesson_id === 'L01'
        ? lessonSoundLabels(level, lesson_id, PHONEMES)
        : capLabels(lessonOutline(level, lesson_id).sounds ?? [], PHONEMES);
    return caps.length > 0 ? [`${shortLevelName(level)} ${caps.join(', ')}`] : [];
  });
  const bags = `${BOTTLE_CAPS}, a bag for each pair`;
  return added.length > 0 ? `${bags}; write new caps for ${added.join('; ')}` : bags;
}

function taughtBookLevels({ taught, records }: ClubDay) {
  const absent = levelsWithoutChildren(records);
  return BOOK_LEVELS.flatMap(level => {
    const lesson = taught.lessons[level];
    return lesson && !absent.includes(level) ? [[level, lesson] as const] : [];
  });
}
