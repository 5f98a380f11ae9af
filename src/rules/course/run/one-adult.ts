import { capitalised } from '../../../base/capitalised.ts';
import { shortLevelName } from '../../model/levels.ts';
import { isOnlyLevel, otherFundamental, type Track } from '../../model/tracks.ts';
import { CARD_TRACKS } from '../cards/mission-cards.ts';
import { isTogetherRound, type LessonScreen, type LessonScript } from '../lesson/lesson-script.ts';
import { isShowDay } from '../lesson/lesson-stages.ts';
import type { LeftGroup } from '../plan/block-types/block-catalogue.ts';
import { BUILD_WORDS_ALONE } from '../plan/classes/offline-corner.ts';
import { leftGroupOf, type PlanBlock } from '../plan/lesson-plan.ts';
import {
  CHILDREN_STAY,
  FIRST_LESSON,
  HELP_ANOTHER_GROUP,
  HELP_WITH_FIRST_LESSON,
} from '../plan/staff-note-texts.ts';
import { cardLeadSeat, type StaffNotes } from '../plan/staff-notes.ts';
import { type OnlyChild, onlyChildNote } from './only-child.ts';
import type { ScreenMaterial } from './screen-material.ts';
import { firstSentence } from './script-adults.ts';

/*
 * A day with one adult. They can't be at the big screen and at the tables at once: they stay with the class
 * at the screen, the others work by themselves, and what only helps a second adult is left out.
 */

const ALONE = 'Alone today: ';
const THEN = ' Then: ';
/** How the task of whoever keeps the class during tests begins. */
export const REST_OF_CLASS = 'Rest of the class';
const BUDDIES =
  'Walk round and listen to the buddies read. Halfway through, call the swap. Leave out the reading checks.';
const GETS_READY = 'check the children in and put out the bottle caps.';
/** The show ends with a game on cards that the families make. */
const GETS_SHOW_READY =
  'check the children in, put out bottle caps, paper and pencils, and hang up a big sheet with each group’s nine game words from your card. Each family copies its child’s nine into a paper folded into nine boxes.';
const THINGS_OF_SHOW = ['paper and pencils', 'a big sheet'];
const CHAIN_FOR_PAIRS = 'Write the words down for the children in the offline corner.';

interface DayForOne {
  readonly empty?: readonly Track[];
  /** Has the plan's own words for A1. */
  readonly noted?: PlanBlock | null;
  readonly ofOne?: readonly OnlyChild[];
  /** What the others do in a group round before the families. */
  readonly duringShow?: string | null;
}

/** The lesson with all that one adult does under A1. */
export function oneAdultLesson(lesson: LessonScript, day: DayForOne = {}): LessonScript {
  const { empty = [], noted, duringShow } = day;
  const isNoted = Boolean(noted?.staff_notes?.T1?.trim());
  const isShow = isShowDay(lesson.lesson_id);
  return {
    ...lesson,
    screens: lesson.screens.map(screen => {
      const teacher_actions = ofOneClass(screen.teacher_actions, empty);
      const teacher_cues = screen.teacher_cues && ofOneClass(screen.teacher_cues, empty);
      const isBuddies = screen.screen_id === 'P5' && !isNoted;
      const isShowRound = duringShow && screen.layout_mode === 'SPLIT_STATION';
      const others = besideOwnTask(screen, isShow, day);
      const A1 = isBuddies ? BUDDIES : teacher_actions.A1;
      const ownThings = screen.things?.[teacher_actions === screen.teacher_actions ? 'A1' : 'A2'];
      const cue = isBuddies ? BUDDIES : teacher_cues?.A1.trim() || firstSentence(A1);
      return {
        ...screen,
        teacher_actions: { A1: others ? `${others}${THEN}${A1}` : A1, A2: '', A3: '' },
        teacher_cues: { A1: cue, A2: '', A3: '' },
        student_actions: { ...screen.student_actions, ...offlineAlone(screen, day) },
        things: {
          A1: [
            ...(ownThings ?? []),
            ...((isShowRound && screen.things?.A2) || []),
            'scissors',
            ...THINGS_OF_SHOW,
          ],
        },
      };
    }),
  };
}

/** Only the adult's own task is cut short: nobody else tells what comes before it. */
export function shortenOwnTask(text: string, shorten: (task: string) => string): string {
  const first = toldFirst(text);
  const end = first ? first.length + THEN.length : 0;
  return text.slice(0, end) + shorten(text.slice(end));
}

/** What comes before the adult's own task in the text of `oneAdultLesson`; null where nothing does. */
export function toldFirst(text: string): string | null {
  return text.startsWith(ALONE) ? text.slice(0, text.indexOf(THEN)) : null;
}

/** What one adult starts or gets ready before their own task; null where there is nothing. */
function besideOwnTask(
  screen: LessonScreen,
  isShow: boolean,
  { empty = [], noted, ofOne, duringShow }: DayForOne,
): string | null {
  switch (screen.layout_mode) {
    case 'SPLIT_STATION':
      if (isTogetherRound(screen)) return null;
      if (duringShow) return `${ALONE}${duringShow}`;
      return tablesAlone(screen.big_screen_ui.left.track, empty, ofOne);
    case 'GAME_AND_FOLD':
      return screen.screen_id === 'P7'
        ? `${ALONE}bring scissors, hand out the sheets first, and cut them yourself at step 4.`
        : null;
    default:
      if (screen.screen_id !== 'P1') return null;
      // A card leads on to the first lesson at the end of the day: everybody is checked in by then.
      return noted?.block_type === 'custom_card'
        ? `${ALONE}put out the bottle caps.`
        : `${ALONE}${isShow ? GETS_SHOW_READY : GETS_READY}`;
  }
}

/** What the children away from the screen do in place of the lesson's task. */
function offlineAlone(
  screen: LessonScreen,
  { empty = [], duringShow }: DayForOne,
): LessonScreen['student_actions'] {
  if (screen.layout_mode !== 'SPLIT_STATION' || isTogetherRound(screen) || duringShow) return {};
  const offline = otherFundamental(screen.big_screen_ui.left.track);
  return isOnlyLevel(empty) || empty.includes(offline) ? {} : { [offline]: BUILD_WORDS_ALONE };
}

/** The part of a session in a line, from the lines that the plan has for two. */
export function oneAdultLabel(
  block: Pick<PlanBlock, 'block_type' | 'content' | 'together'>,
  { T1, T2 }: Pick<StaffNotes, 'T1' | 'T2'>,
  empty: readonly Track[],
  isShow = false,
): string {
  switch (block.block_type) {
    case 'one_to_one_tests':
      // One line has the tests, the other what the class does meanwhile.
      return [...new Set(T1.startsWith(REST_OF_CLASS) ? [T2, T1] : [T1, T2])]
        .filter(Boolean)
        .join(' · ');
    case 'typed':
    case 'custom_card': {
      const [own, other] = cardLeadSeat('2_ADULTS', block.content) === 'T1' ? [T1, T2] : [T2, T1];
      return own.replace(HELP_WITH_FIRST_LESSON, help => FIRST_LESSON.exec(other)?.[0] ?? help);
    }
    case 'station_split': {
      const { A1 } = ofOneClass({ A1: T1, A2: T2 }, empty);
      const own = isOnlyLevel(empty) ? A1.replace(CHILDREN_STAY, '') : A1;
      // At the show the others watch.
      const hasOthers =
        !isShow && !block.together && tablesAlone(leftGroupOf(block), empty) !== null;
      return hasOthers ? `Start the others in pairs first. ${own}` : own;
    }
    default:
      return countingOne(T1);
  }
}

/** A text for two adults that tells how many are here. */
export function countingOne(text: string): string {
  return text.replace('(2 adults)', '(1 adult)');
}

/**
 * Without the cards and words that somebody would have to hold up or dictate in the offline corner. With the only class
 * the adult is there.
 */
export function materialForOne(
  material: Pick<ScreenMaterial, 'quick' | 'chain' | 'review'>,
  empty: readonly Track[] = [],
): Pick<ScreenMaterial, 'quick' | 'chain' | 'review'> {
  const { quick, chain, review } = material;
  if (isOnlyLevel(empty)) {
    return {
      quick: quick && { ...quick, how: quick.how && toReader(quick.how) },
      chain: chain && { ...chain, how: chain.how && toReader(chain.how) },
      review,
    };
  }
  const quickLists = quick?.lists.filter(({ where }) => where === 'SCREEN') ?? [];
  const reviewLists = review?.lists.filter(({ where }) => where === 'SCREEN') ?? [];
  return {
    quick: quickLists.length > 0 ? { lists: quickLists, how: null } : null,
    chain: chain && { ...chain, how: chain.how && CHAIN_FOR_PAIRS },
    review: review && reviewLists.length > 0 ? { ...review, lists: reviewLists } : null,
  };
}

/** `A2: build the first word` for whoever reads it. */
const toReader = (text: string) => capitalised(text.replace(/^A2: /, ''));

/** Where only one class has children, it is that of A2 in one of the rounds. */
function ofOneClass<Texts extends Readonly<Record<'A1' | 'A2', string>>>(
  texts: Texts,
  empty: readonly Track[],
): Texts {
  const isFree = isOnlyLevel(empty) && texts.A1.endsWith(HELP_ANOTHER_GROUP);
  return isFree ? { ...texts, A1: texts.A2 } : texts;
}

function tablesAlone(
  atScreen: LeftGroup,
  empty: readonly Track[],
  ofOne: readonly OnlyChild[] = [],
): string | null {
  if (isOnlyLevel(empty)) return null;
  const offline = otherFundamental(atScreen);
  const tables = CARD_TRACKS.filter(track => !empty.includes(track)).map(shortLevelName);
  const tasks = [
    ...(empty.includes(offline) ? [] : [`${shortLevelName(offline)} build words with bottle caps`]),
    ...(tables.length > 0 ? [`${tables.join(' and ')} do their cards`] : []),
  ];
  if (tasks.length === 0) return null;
  const single = ofOne.filter(({ level }) => level !== atScreen);
  const note = single.length > 0 ? ` ${onlyChildNote(single, 'sits near you')}` : '';
  // Only the cards of the tables come with red and green caps.
  const call = tables.length > 0 ? 'red cap' : 'raised hand';
  return `${ALONE}start the others first. They work in pairs: ${tasks.join(', ')}.${note} A ${call} means go and help.`;
}
