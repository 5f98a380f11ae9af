/*
 * Turns the club's day and the current view into the one slot that the big screen draws. A first
 * pass picks the slot by precedence: nobody to teach, then a typed block, then a library book,
 * then the view itself. Lesson slots are afterwards filled with what only the club knows, such as
 * classes, buddy seats and game settings. The result passes through a last filter that takes
 * unreadable text off cards, so a branch that returns another kind has to do its own filtering.
 */
import { isOneOf } from '../../../base/fields.ts';
import {
  mergeChildIds,
  observedChildIds,
  sessionTriggerQueue,
} from '../../assessment/notes/triggers.ts';
import { adultOfLittleOnes } from '../../club/buddies/little-ones.ts';
import { levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import { withGroupsOfToday } from '../../club/classes/team-members.ts';
import { buddyGroupShapes, SAMPLE_BUDDY_SEATS } from '../../course/buddies/buddy-board.ts';
import { buddyTrackOf, mentorIds } from '../../course/buddies/buddy-pairing.ts';
import { buddyQuickChecks, type QuickCheckSeats } from '../../course/buddies/quick-checks.ts';
import { todaysBuddyPlan } from '../../course/buddies/todays-buddy-plan.ts';
import { screenOf } from '../../course/lesson/lesson-script.ts';
import {
  extraSpiralSounds,
  lessonSetSheets,
  lessonSetSpiralCards,
  otherLessonTracks,
} from '../../course/lesson/lesson-sheets.ts';
import { cardOwners, spiralBadge } from '../../course/lesson/warm-up-spiral.ts';
import {
  type BlockScreen,
  typedBlockScreen,
} from '../../course/plan/block-types/typed-block-screen.ts';
import { lessonIdsByTrack } from '../../course/plan/lessons/lessons-by-slot.ts';
import { TRICKY_FAMILIES } from '../../course/words/lists/tricky-words.ts';
import { gameDisplaySettings, trimGameRounds } from '../../planning/game-types.ts';
import type { OpenedStory } from '../../stories/story-entry.ts';
import { approvedStory, librarySlotOf, questionDeckOf, wantedStoryId } from './club-books.ts';
import {
  type ClubDay,
  type ClubView,
  childrenOfDay,
  dayReader,
  hasBookCircle,
} from './club-day.ts';
import { homeMinutesText } from './fold-steps.ts';
import { shownLabelOf } from './shown-label.ts';
import {
  type BuddySlot,
  emptySlotOf,
  lessonSlotOf,
  type StageSlot,
  type WarmUpSlot,
} from './stage-slot.ts';

/** Chooses what the club screen shows. `opened` is the story of `wantedStoryId`, once it is open. */
export function clubSlotOf(day: ClubDay, shown: ClubView, opened: OpenedStory | null): StageSlot {
  // Cards come from several branches below, so their text is checked here once. A title that fails
  // becomes empty while the card stays; lines that fail are dropped one by one.
  const slot = chosenSlotOf(day, shown, opened);
  if (slot.kind !== 'CARD') return slot;
  const mayRead = dayReader(day);
  const { title, lines } = slot.card;
  return { ...slot, card: { title: mayRead(title) ? title : '', lines: lines.filter(mayRead) } };
}

/**
 * The order of the checks is the rule: each early return hides what follows it. An empty session
 * therefore shows its label even when the block has a typed screen or a book.
 */
function chosenSlotOf(day: ClubDay, shown: ClubView, opened: OpenedStory | null): StageSlot {
  const { view, block, content, lessons } = shown;
  const book = approvedStory(opened, day.config);
  // Null without a block or when `isInPlace` is set; the choice then falls to the view's own
  // content.
  const typed = block && !shown.isInPlace ? typedBlockScreen(day.config, block) : null;

  if (shown.hasNoLesson || shown.isNobodyAtScreen) {
    return {
      kind: 'CARD',
      card: { title: shownLabelOf(day, shown), lines: [] },
      quiet: false,
    };
  }
  if (typed?.kind === 'CARD') return { kind: 'CARD', card: typed.card, quiet: typed.card.quiet };
  if (typed?.kind === 'WORDS') return wordsSlotOf(typed, day);
  // A typed block decides by its own book source and ignores the view. Without one, only P2 with a
  // wanted story counts as a book.
  const isBook = typed
    ? typed.book.src === 'LIBRARY'
    : view === 'P2' && wantedStoryId(day, shown) !== null;
  // `book` may still be null here, while the story is not open or not approved; librarySlotOf gets
  // it either way.
  if (isBook) return librarySlotOf(shown, book);
  if (typed) {
    // A typed block whose book is not from the library uses the story of the lesson's P2 screen,
    // whatever the current view is. Without such a story, a card with the block's title keeps the
    // screen from having nothing to draw.
    const story = screenOf(content.lesson, 'P2')?.big_screen_ui.story;
    if (story) return { kind: 'STORY', story };
    return { kind: 'CARD', card: { title: typed.title, lines: [] }, quiet: false };
  }

  switch (view) {
    case 'BREAK':
      return { kind: 'BREAK' };
    case 'CUSTOM':
    case 'QUIET':
      return {
        kind: 'CARD',
        card: content.custom ?? { title: '', lines: [] },
        quiet: view === 'QUIET',
      };
    case 'QA':
      return {
        kind: 'QUESTIONS',
        board: questionDeckOf(day, shown, book),
        bookCircle: hasBookCircle(day),
      };
    default: {
      // Null when the lesson has nothing for this view; the empty slot of that view then takes its
      // place.
      const slot = lessonSlotOf(
        content,
        view,
        shown.atScreen.season.pack,
        shown.leading.lesson_id,
        lessonIdsByTrack(lessons),
      );
      return slot ? withClub(slot, day, shown) : emptySlotOf(view);
    }
  }
}

/** In small letters a name is a word to read: "pat", also where a child is called Pat. */
function wordsSlotOf(
  { words, title }: Extract<BlockScreen, { kind: 'WORDS' }>,
  day: ClubDay,
): StageSlot {
  const mayRead = dayReader(day);
  // The filter in clubSlotOf covers cards only, so the words are checked here. "pat" stays because
  // it equals its lower-case form; "Pat" stays only if mayRead allows it.
  const shown = words.filter(word => word === word.toLowerCase() || mayRead(word));
  if (shown.length > 0) return { kind: 'WORDS', words: shown };
  // No word was left. As this is a card, its title still goes through the check in clubSlotOf.
  return { kind: 'CARD', card: { title, lines: [] }, quiet: false };
}

/** Adds what the lesson does not know: the club's classes, its settings and who is here today. */
function withClub(slot: StageSlot, day: ClubDay, shown: ClubView): StageSlot {
  const { bands } = day;
  switch (slot.kind) {
    case 'WARM_UP':
      return warmUpOf(slot, day, shown);
    case 'SPLIT':
      return {
        ...slot,
        classes: bands.find(({ band }) => band === slot.left.track)?.classes ?? [],
      };
    case 'BUDDY':
      return { ...slot, ...buddySeatsOf(day), checkin: quickChecksOf(day), bands };
    case 'GAME': {
      // The same settings trim the rounds and supply the name and stars, so that the parts of the
      // slot agree.
      const settings = gameDisplaySettings(day.config, slot.ui.game_id, dayReader(day));
      const { name, stars } = settings;
      const empty = levelsWithoutChildren(day.records);
      return { ...slot, ui: trimGameRounds(slot.ui, settings), empty, bands, name, stars };
    }
    case 'FOLD':
      return {
        ...slot,
        minutes: homeMinutesText(day.records.homeCap),
        bookCircle: hasBookCircle(day),
      };
    default:
      return slot;
  }
}

/** Classes at other lessons bring their new sounds into the shared warm-up. */
function warmUpOf(
  slot: WarmUpSlot,
  day: ClubDay,
  { content, lessons, leading }: ClubView,
): WarmUpSlot {
  // A story warm-up has no cards to mix or to give owners.
  if (slot.ui.story) return slot;
  const { signal } = content;
  // The view's lessons replace those stored in the day's set, so the cards match what is on the
  // screen now. Without a set there are no sheets, and the lesson keeps its own cards.
  const set = day.set && { ...day.set, lessons };
  const sheets = set ? lessonSetSheets(set) : [];
  // Mixing needs a set, cards in this lesson and at least one extra sound in the sheets. A lesson
  // without flashcards therefore stays without them.
  const isMixed = set && slot.ui.flashcards.length > 0 && extraSpiralSounds(sheets).length > 0;
  const flashcards = isMixed
    ? lessonSetSpiralCards(set, { signal, families: TRICKY_FAMILIES })
    : slot.ui.flashcards;
  // Owners and badge are worked out from the final cards, after any mixing. A missing signal
  // counts as spiral on; only an explicit false turns it off.
  const tracks = cardOwners(leading.lesson_id, flashcards, {
    spiral: signal?.spiral !== false,
    extras: otherLessonTracks(sheets),
  });
  return {
    kind: 'WARM_UP',
    ui: { flashcards },
    spiral: spiralBadge(leading.lesson_id, flashcards),
    owners: tracks.map(ofCard =>
      day.bands.filter(({ band, classes }) => isOneOf(ofCard, band) && classes.length > 0),
    ),
  };
}

function buddySeatsOf(day: ClubDay): Pick<BuddySlot, 'seats' | 'withA3' | 'standsInForA3'> {
  const { session, records } = day;
  const children = withGroupsOfToday(childrenOfDay(day), records.teams);
  // With nobody here, sample seats fill the board. This return comes before planning, so no buddy
  // plan is made from an empty list.
  if (children.length === 0) return { seats: SAMPLE_BUDDY_SEATS, withA3: false };
  const plan = todaysBuddyPlan(session, children, records.sessions);
  // Uses the groups set for today just above, keyed by student id for the seat lookup.
  const tracks = new Map(
    children.map(child => [child.student_id, buddyTrackOf(child.current_group)]),
  );
  return {
    seats: buddyGroupShapes(plan, tracks, mentorIds(children)),
    withA3: plan.with_a3.length > 0,
    standsInForA3: adultOfLittleOnes(day.run.staff_mode),
  };
}

/** Children whom an adult has noted today come before those who were queued. */
function quickChecksOf({ session, records, run }: ClubDay): QuickCheckSeats<string> | null {
  const noted = observedChildIds(
    sessionTriggerQueue(records.observations, session, records.students),
  );
  // The merged queue goes into a copy of the session, so the stored session keeps its own queue.
  const scheduled_assessment_queue = mergeChildIds(session.scheduled_assessment_queue, noted);
  return buddyQuickChecks(
    { ...session, scheduled_assessment_queue },
    run.snapshot ?? run.plan,
    records.students,
  );
}
