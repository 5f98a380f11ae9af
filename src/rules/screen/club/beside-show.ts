import { isClubShow, waitsWithoutFamilies } from '../../club/classes/show-families.ts';
import { levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import { CARD_TRACKS } from '../../course/cards/mission-cards.ts';
import { isShowDay } from '../../course/lesson/lesson-stages.ts';
import type { BlockView } from '../../course/plan/block-types/block-catalogue.ts';
import { READ_TO_FAMILY } from '../../course/plan/classes/offline-corner.ts';
import { beginsWithF2 } from '../../course/plan/lessons/round-order.ts';
import { shortLevelName } from '../../model/levels.ts';
import { otherFundamental, TRACKS, type Track } from '../../model/tracks.ts';
import type { ClubDay, ClubView } from './club-day.ts';

/*
 * On the day of the show the Fundamental class that isn't at the big screen watches the one that is, with the families.
 * Where nobody shows anything, it needs something to do.
 */

interface TaskBesideShow {
  readonly level: Track;
  readonly task: string;
  readonly things: readonly string[];
  readonly forChildren: string;
  /** No other class is there that could take the words for its own. */
  readonly isOnlyClass: boolean;
}

const LITTLE_BOOKS = 'little books from earlier weeks (spare or newly printed)';

/** Null where the class has a show to watch, another lesson, or a task of the plan's own. */
export function taskBesideShow(day: ClubDay, shown: ClubView): TaskBesideShow | null {
  const { taught } = day;
  const { block, lessons, atScreen, children } = shown;
  const level = otherFundamental(atScreen.track);
  const empty = levelsWithoutChildren(children);
  if (!atScreen.track || block?.staff_notes?.T2 || empty.includes(level)) return null;
  const name = shortLevelName(level);
  const isOnlyClass = empty.length === TRACKS.length - 1;
  if (waitsWithoutFamilies(lessons, taught.classes, level)) {
    return {
      level,
      task: `${name}: in pairs they build words with bottle caps.`,
      things: [],
      forChildren: 'Build words with your partner.',
      isOnlyClass,
    };
  }
  if (!isShowDay(lessons[level]?.lesson_id) || hasShow(day, shown, empty)) return null;
  return {
    level,
    task: `Hand out ${LITTLE_BOOKS}: the ${name} children read them to their families, then swap books.`,
    things: [LITTLE_BOOKS],
    forChildren: READ_TO_FAMILY,
    isOnlyClass,
  };
}

/** What the others do while one adult alone leads a show; null on a day when some of them have another lesson. */
export function othersDuringShow(day: ClubDay, shown: ClubView): string | null {
  const { view, lessons, atScreen, children } = shown;
  const { track } = atScreen;
  const empty = levelsWithoutChildren(children);
  const here = TRACKS.filter(level => !empty.includes(level));
  const isShow = isClubShow(day.taught.lessons, day.taught.classes);
  if (!track || !isShow || here.length === 1) return null;
  if (!here.every(level => isShowDay(lessons[level]?.lesson_id))) return null;
  const waiting = here.find(level => level === otherFundamental(track));
  const isFirst = isFirstRound(day, view);
  // Where the screen's class has no children, the adult is at the tables: at one after the other if nobody else is here.
  const ofTables = waiting ? CARD_TRACKS : ([isFirst ? 'INT' : 'ADV'] as const);
  const led: readonly Track[] = here.includes(track) ? [track] : ofTables;
  const tables = CARD_TRACKS.filter(level => here.includes(level) && !led.includes(level));
  const tasks = [];
  if (waiting) {
    const task = taskBesideShow(day, shown)
      ? `read ${LITTLE_BOOKS} to their families`
      : 'sit with the families and listen';
    tasks.push(`${shortLevelName(waiting)} ${task}.`);
  }
  if (tables.length > 0) {
    const next = isFirst
      ? 'choose what they will show'
      : `show theirs after ${led.map(shortLevelName).join()}`;
    tasks.push(`${tables.map(shortLevelName).join(' and ')} ${next}.`);
  }
  return tasks.join(' ') || null;
}

/** The older classes get ready in the first round and show in the second. */
function hasShow(
  day: ClubDay,
  { view, lessons, hasNoLesson, isNobodyAtScreen }: ClubView,
  empty: readonly Track[],
): boolean {
  if (!hasNoLesson && !isNobodyAtScreen) return true;
  const older = CARD_TRACKS.filter(track => !empty.includes(track));
  return !isFirstRound(day, view) && older.some(track => isShowDay(lessons[track]?.lesson_id));
}

const isFirstRound = ({ run }: ClubDay, view: BlockView) =>
  view === (beginsWithF2(run.blocks) ? 'P4' : 'P3');
