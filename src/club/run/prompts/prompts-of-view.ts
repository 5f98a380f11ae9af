import { isOneOf } from '../../../base/fields.ts';
import { hasFirstLesson } from '../../../rules/club/classes/empty-classes.ts';
import type { OneClass } from '../../../rules/club/classes/part-of-one-class.ts';
import { lessonOfDay } from '../../../rules/club/classes/session-blocks.ts';
import { alertAmongChildren, isClubShow } from '../../../rules/club/classes/show-families.ts';
import {
  levelsOfOneChild,
  levelsWithoutChildren,
} from '../../../rules/club/classes/taught-levels.ts';
import { taskSeats } from '../../../rules/club/run/day-adults.ts';
import { taskInPart } from '../../../rules/club/run/part-tasks.ts';
import { CARD_TRACKS, type CardTrack } from '../../../rules/course/cards/mission-cards.ts';
import { gameKindOf } from '../../../rules/course/games/club-game/club-game-board.ts';
import {
  type LessonScript,
  type ScriptAdult,
  screenOf,
} from '../../../rules/course/lesson/lesson-script.ts';
import type { RedAlert } from '../../../rules/course/lesson/red-alert-lines.ts';
import type { SeasonRegistry } from '../../../rules/course/lesson/season-registry.ts';
import {
  BLOCK_CATALOGUE,
  type BlockView,
  blockTypeForView,
  isScreenId,
  LEFT_GROUP_SCREENS,
  type LeftGroup,
} from '../../../rules/course/plan/block-types/block-catalogue.ts';
import type { CardText } from '../../../rules/course/plan/block-types/custom-cards.ts';
import { settingsLine } from '../../../rules/course/plan/block-types/settings-line.ts';
import { blocksForAdults } from '../../../rules/course/plan/block-types/type-tasks.ts';
import { isOnlyCard } from '../../../rules/course/plan/block-types/typed-block-screen.ts';
import { BUILD_WORDS_ALONE } from '../../../rules/course/plan/classes/offline-corner.ts';
import type { LessonRef } from '../../../rules/course/plan/lessons/block-lessons.ts';
import { lessonIdsByTrack } from '../../../rules/course/plan/lessons/lessons-by-slot.ts';
import { NO_A3_MARKER } from '../../../rules/course/plan/staff-note-texts.ts';
import { cardLeadSeat } from '../../../rules/course/plan/staff-notes.ts';
import {
  type AdultAction,
  type AdultCard,
  adultCard,
  type CardScope,
} from '../../../rules/course/run/adult-cards.ts';
import { isSameRoundAgain } from '../../../rules/course/run/block-tasks.ts';
import { keysHelpLine } from '../../../rules/course/run/live-keys.ts';
import { countingOne, materialForOne } from '../../../rules/course/run/one-adult.ts';
import { ADULT_TRACKS, adultOfSeat, viewMinutes } from '../../../rules/course/run/script-adults.ts';
import { qaLinesForBands } from '../../../rules/course/story/story-questions.ts';
import { CHECKER_LEXICON } from '../../../rules/course/words/lists/phonics-lexicon.ts';
import { TRICKY_FAMILIES } from '../../../rules/course/words/lists/tricky-words.ts';
import { PHONEMES } from '../../../rules/course/words/phonemes.ts';
import { type Seat, seatsForStaffMode } from '../../../rules/model/club-constants.ts';
import { lessonCode } from '../../../rules/model/lesson-codes.ts';
import { seatLabel } from '../../../rules/model/seats.ts';
import { TRACKS, type Track } from '../../../rules/model/tracks.ts';
import {
  controlsOnRunPage,
  gameControls,
  stationControls,
  withoutStars,
} from '../../../rules/planning/block-controls.ts';
import { helpsOfTasks, type TaskHelp } from '../../../rules/print/task-helps.ts';
import { adultsLessonOf, wantedStoryId } from '../../../rules/screen/club/club-books.ts';
import {
  askedInView,
  type ClubDay,
  type ClubView,
  clubDayOf,
  clubViewOf,
  idleAtScreen,
  isFirstLesson,
  levelsNotInView,
  partsOfClubDay,
  sharedWarmUpOf,
  viewsInPlace,
} from '../../../rules/screen/club/club-day.ts';
import { clubRunOf } from '../../../rules/screen/club/club-run.ts';
import { clubSlotOf } from '../../../rules/screen/club/club-slot.ts';
import { offScreenSeat, startOffScreen } from '../../../rules/screen/club/off-screen-class.ts';
import { boardToolsOf } from '../../../rules/screen/club/stage-slot.ts';
import { viewLabelOf } from '../../../rules/screen/club/view-label.ts';
import type { OpenedStory } from '../../../rules/stories/story-entry.ts';
import { lettersOf } from '../../../screen/slots/journey/journey-step.ts';
import type { ShownView } from '../../../shell/windows/club-view-channel.ts';
import type { RunDay } from '../run-day.ts';

/* The prompts are worked out from the club screen's own view, so that both speak of the same lesson. */

export interface ViewPrompts {
  readonly label: string;
  readonly minutes: string | null;
  /** Of the class that works at the big screen in a group round. */
  readonly lessonCode: string | null;
  readonly keys: string | null;
  readonly settings: string | null;
  /** What the big screen leaves to the adult: a word that it hides, or what to do with one that it shows. */
  readonly screenHelp: string | null;
  readonly added: readonly string[];
  /** Null for a view that has no card: a break, a custom card, the one-to-one tests. */
  readonly card: AdultCard | null;
  /** How tasks go that no card explains. */
  readonly helps: readonly TaskHelp[];
  readonly custom: CardText | null;
  /** Who reads the hints about the older classes' cards. */
  readonly cardLead: ScriptAdult;
  /** Who leads a custom card. */
  readonly lead: Seat | null;
  /** On the card that stands for every class's first lesson: which those are. */
  readonly firstLessons: readonly FirstLesson[];
  /** Whose pages the big screen has for it, after the cards for everybody. */
  readonly groupsOnScreen: readonly LeftGroup[];
  /** Null for what the whole club does. */
  readonly oneClass: OneClass | null;
  /** They came to see the children read, not to see them scored. */
  readonly hasFamilies: boolean;
}

export interface FirstLesson extends LessonRef {
  readonly track: Track;
}

export interface PromptsChoice {
  readonly view: BlockView;
  /** The running part, while the panel follows it: a plan may show one view twice. */
  readonly part: number | null;
  readonly seat: Seat;
  readonly scope: CardScope;
}

export function promptsDayOf(
  { config, records, session, timeline }: RunDay,
  seasons: SeasonRegistry,
  sampleLesson: LessonScript,
  today: string,
): ClubDay {
  // The club screen would start a run that follows the clock anew; this page shows it as it is.
  const run = {
    ...clubRunOf(session, config, timeline.ready, session.updated_at),
    pacing: timeline.pacing,
    staff_mode: timeline.staff_mode,
    blocks: blocksForAdults(config, timeline.blocks ?? []),
  };
  const read = { ...records, observations: [], homeCap: undefined };
  return clubDayOf(
    { seasons, config, records: read, session, today, run, chosenClass: null },
    sampleLesson,
  );
}

/**
 * The view of the club screen that the prompts are about, and the library book that it needs. `onScreen` is
 * what the projector shows, for prompts that follow it.
 */
export function promptedView(
  day: ClubDay,
  { view, part }: Pick<PromptsChoice, 'view' | 'part'>,
  onScreen: ShownView | null = null,
) {
  const stop = { view, segment: part };
  // The part's card may have led on to a lesson. The questions of a book have a card only as a part of their own.
  const led = viewsInPlace(day, stop).find(
    each => each !== 'QA' && onScreen?.segment === part && each === onScreen.view,
  );
  const shown = clubViewOf(day, stop, led);
  return { shown, storyId: wantedStoryId(day, shown) };
}

/** `opened` is the library book of the view, once it is open. */
export function promptsOfView(
  day: ClubDay,
  shown: ClubView,
  { part, seat, scope: chosenScope }: Omit<PromptsChoice, 'view'>,
  opened: OpenedStory | null = null,
): ViewPrompts {
  const { config, run, isAlone } = day;
  const { view, block, lessons, content, atScreen } = shown;
  // One adult has the tasks of A1, whichever seat is theirs.
  const adult = isAlone ? 'A1' : adultOfSeat(seat);
  const scope = isAlone ? 'MINE' : chosenScope;
  const idle = idleAtScreen(shown);
  const { alert: ofLesson, code } = lessonAtScreen(day, shown, adult);
  const hasFamilies = isClubShow(day.taught.lessons, day.taught.classes);
  const alert = ofLesson && !hasFamilies ? alertAmongChildren(ofLesson) : ofLesson;
  const keys = keysHelpLine(controlsOf(day, shown, opened));
  const lesson = adultsLessonOf(day, shown, opened);
  const card = adultCard(lesson, view, {
    alert,
    scope,
    adult,
    template: run.pacing,
    sameGroups: block !== null && isSameRoundAgain(run.blocks, block),
    quick: {
      ...sharedWarmUpOf(day, shown),
      ...(view !== 'P1' && { lesson_id: atScreen.lesson.lesson_id }),
      phonemes: PHONEMES,
      tracks: lessonIdsByTrack(lessons),
      absent: [...levelsNotInView(shown), ...(idle ? [idle] : [])],
      of_one: levelsOfOneChild(shown.children, day.session),
    },
    plan_notes: isAlone ? content.notes.map(countingOne) : content.notes,
    qa: { source: lesson.tiered_qa, plan: content.qa },
    review: {
      lessonsOf: track =>
        (lessons[track] && day.seasons.seasonOfLesson(lessons[track])?.lessons) ??
        atScreen.season.lessons,
      lexicon: CHECKER_LEXICON,
    },
    cards: day.seasons.mission_cards,
    families: TRICKY_FAMILIES,
    keys,
  });
  const bands = askedInView(day, shown).map(({ band }) => band);
  const planned = shown.isInPlace && block ? BLOCK_CATALOGUE[block.block_type].view : view;
  return {
    label: viewLabelOf(config, block, view),
    minutes: viewMinutes(planned, run.pacing, part),
    lessonCode: shown.isNobodyAtScreen ? null : code,
    keys,
    settings: settingsLine(config, block),
    screenHelp: bingoHelp(day, shown, opened) ?? wordsToSay(day, shown, opened),
    added: content.added,
    card:
      (shown.hasNoLesson && !idle) || !card
        ? null
        : {
            ...card,
            qa: card.qa && qaLinesForBands(card.qa, bands),
            ...changedForDay(day, shown, part, card, lesson),
          },
    helps: helpsInPart(day, part, chosenScope === 'MINE' ? [seat] : null),
    cardLead: cardLeadOf(day, shown, part),
    custom: content.custom,
    lead: view === 'CUSTOM' && block ? cardLeadSeat(run.staff_mode, block.content) : null,
    firstLessons: firstLessonsOf(day, shown),
    groupsOnScreen: groupsOnScreen(day, shown, part),
    oneClass: shown.oneClass,
    hasFamilies,
  };
}

/** What one adult alone takes over; while a card's lesson is up, the others have what the card gives them. */
function changedForDay(
  day: ClubDay,
  shown: ClubView,
  part: number | null,
  card: AdultCard,
  lesson: LessonScript,
): Partial<AdultCard> {
  if (day.isAlone) return materialForOne(card, levelsWithoutChildren(shown.children));
  // Several parts can ask questions, each with its own tasks.
  const asking = shown.view === 'QA' && tasksIn(day, part);
  if (asking) {
    return { actions: card.actions.map(action => ({ ...action, text: asking(action.seat) })) };
  }
  const taskOf = tasksInPlace(day, shown, part);
  if (!taskOf) return {};
  const offScreen = offScreenSeat(day, part);
  const atScreen = (['B1', 'B2'] as const).find(group => LEFT_GROUP_SCREENS[group] === shown.view);
  const start = atScreen ? startOffScreen(day, part, atScreen) : '';
  const textOf = ({ adult, seat, text }: AdultAction) => {
    if (adult === 'A1') return start + text;
    return (seat === offScreen && offScreenText(lesson, shown)) || taskOf(seat);
  };
  return {
    ...(offScreen !== 'T2' && materialForOne(card)),
    actions: card.actions.map(action => ({ ...action, text: textOf(action) })),
    students: card.students.map(line => {
      if (start && line.key !== atScreen && isOneOf(['B1', 'B2'], line.key)) {
        return { ...line, text: BUILD_WORDS_ALONE };
      }
      const lead = isOneOf(CARD_TRACKS, line.key) && firstLessonSeat(day, taskOf, line.key);
      return lead ? { ...line, text: line.text.replaceAll(/\bA3\b/g, seatLabel(lead)) } : line;
    }),
  };
}

/** The lesson has it under A2; what A2 takes over from A3 is for the older classes. */
function offScreenText(lesson: LessonScript, { view }: ClubView): string | undefined {
  const screen = isScreenId(view) ? screenOf(lesson, view) : undefined;
  return screen?.teacher_actions.A2.split(NO_A3_MARKER)[0];
}

function tasksInPlace(day: ClubDay, { isInPlace }: ClubView, part: number | null) {
  return isInPlace ? tasksIn(day, part) : null;
}

function tasksIn(day: ClubDay, part: number | null) {
  const segment = day.run.pacing.segments[part ?? -1];
  if (!segment) return null;
  const parts = partsOfClubDay(day);
  return (seat: Seat) => taskInPart(parts, segment, seat);
}

function helpsInPart(day: ClubDay, part: number | null, only: readonly Seat[] | null): TaskHelp[] {
  const taskOf = tasksIn(day, part);
  const seats = only ?? taskSeats(partsOfClubDay(day));
  return taskOf ? helpsOfTasks(seats.map(taskOf)) : [];
}

/** Usually A3 has both older classes; the first day's card gives them to two adults. */
function firstLessonSeat({ run }: ClubDay, taskOf: (seat: Seat) => string, level: CardTrack) {
  return seatsForStaffMode(run.staff_mode).find(seat => hasFirstLesson(taskOf(seat), level));
}

/** The adult at the table whose cards have words to spell. */
function cardLeadOf(day: ClubDay, shown: ClubView, part: number | null): ScriptAdult {
  const taskOf = tasksInPlace(day, shown, part);
  const lead = taskOf && firstLessonSeat(day, taskOf, 'INT');
  return seatLabel(lead ?? (day.run.staff_mode === '2_ADULTS' ? 'T2' : 'T3'));
}

function controlsOf(day: ClubDay, shown: ClubView, opened: OpenedStory | null) {
  if (shown.block && isOnlyCard(day.config, shown.block)) return null;
  const ofBlock = shown.isInPlace ? null : shown.block?.block_type;
  const type = ofBlock ?? blockTypeForView(shown.view);
  if (type !== 'station_split' && type !== 'learning_game') return type && controlsOnRunPage(type);
  const slot = clubSlotOf(day, shown, opened);
  if (slot.kind === 'GAME') {
    const controls = gameControls(gameKindOf(slot.ui.game_id));
    return slot.stars === false ? withoutStars(controls) : controls;
  }
  if (slot.kind !== 'SPLIT') return null;
  return stationControls(
    boardToolsOf(slot).map(tool => tool.type),
    slot.journey !== null,
  );
}

/** The words of the older classes have a second task on the board. */
function bingoHelp(day: ClubDay, shown: ClubView, opened: OpenedStory | null): string | null {
  if (shown.view !== 'P6') return null;
  const slot = clubSlotOf(day, shown, opened);
  const empty = levelsNotInView(shown);
  const isOnBoard = slot.kind === 'GAME' && gameKindOf(slot.ui.game_id) === 'BINGO';
  if (!isOnBoard || CARD_TRACKS.every(track => empty.includes(track))) return null;
  return '“Blend + part of speech” on the big screen: the children sound the word out and read it, then say if it is a noun, a verb or another kind of word.';
}

/** The pages of new sounds say these words, too, but the laptop may be too quiet for the class. */
function wordsToSay(day: ClubDay, shown: ClubView, opened: OpenedStory | null): string | null {
  const slot = clubSlotOf(day, shown, opened);
  const journey = (slot.kind === 'SPLIT' && slot.journey) || [];
  const words = journey.flatMap(({ sound, steps }) =>
    steps.flatMap(step =>
      step.kind === 'SEGMENT'
        ? `${lettersOf(sound)}: ${step.words.map(({ word }) => word).join(', ')}`
        : [],
    ),
  );
  if (words.length === 0) return null;
  return `“?” or empty boxes on the big screen? Say the next word. ${words.join(' · ')}`;
}

function groupsOnScreen(day: ClubDay, { view, block }: ClubView, part: number | null) {
  if (!isFirstLesson(day, block)) return [];
  const screens = viewsInPlace(day, { view, segment: part });
  return (['B1', 'B2'] as const).filter(group => screens.includes(LEFT_GROUP_SCREENS[group]));
}

function firstLessonsOf(day: ClubDay, { block }: ClubView): FirstLesson[] {
  const { set, seasons, pack, records } = day;
  if (!isFirstLesson(day, block)) return [];
  const empty = levelsWithoutChildren(records);
  return TRACKS.filter(track => !empty.includes(track)).flatMap((track): FirstLesson[] => {
    const lesson = set?.lessons[track];
    const season = lesson && (seasons.seasonOfLesson(lesson) ?? pack);
    return season ? [{ track, pack: season.pack, lesson: lesson.lesson_id }] : [];
  });
}

/** In a group round those of the class at the screen, else the alert of the adult's script card. */
function lessonAtScreen(
  day: ClubDay,
  { hasNoLesson, atScreen: { track, lesson, season } }: ClubView,
  adult: ScriptAdult | null,
): { alert: RedAlert | null; code: string | null } {
  if (!day.set) return { alert: null, code: null };
  if (track && !hasNoLesson) {
    const { lesson_id } = lesson;
    return {
      alert: season.red_alerts[lesson_id],
      code: lessonCode(season.pack, track, lesson_id),
    };
  }
  const own = adult && day.set.lessons[ADULT_TRACKS[adult][0]];
  if (own) {
    const { red_alerts } = day.seasons.seasonOfLesson(own) ?? day.pack;
    return { alert: red_alerts[own.lesson_id], code: null };
  }
  const { pack, lesson: ofMost } = lessonOfDay(day.taught);
  return { alert: day.seasons.seasonOf(pack).red_alerts[ofMost], code: null };
}
