/*
 * Routes the stage's steps, keys and Escape to the slot on show, and reports its position and the
 * line to be said aloud. Each function switches on the slot's kind, works out the next value with
 * a rule from the course modules and writes it to the matching signal through `take`. Split
 * boards, games and warm-up cards also have handles of their own, reached through `state`; while
 * such a handle is absent, calls on it do nothing. The boolean answers tell the caller whether the
 * step or key was used up.
 */
import type { Signal } from '@preact/signals';
import {
  deckItems,
  deckKeyNoPaging,
  stepDeck,
  stepStoryDeck,
  storyKeyAction,
} from '../../rules/course/board/lesson-deck.ts';
import { moveQaSpot, qaKey, stepQaView } from '../../rules/course/board/question-view.ts';
import { flashcardItem } from '../../rules/course/board/screen-steppers.ts';
import { buddyKeyAction } from '../../rules/course/buddies/buddy-board.ts';
import { clubGameKey } from '../../rules/course/games/club-game/club-game-board.ts';
import {
  moveStoryDeck,
  nextGloss,
  storyDeckItems,
  storyDeckKey,
} from '../../rules/course/story/story-deck.ts';
import { PHONEMES } from '../../rules/course/words/phonemes.ts';
import type { ClubStatus } from '../../rules/screen/club/club-status.ts';
import { FOLD_STEPS, stepFold } from '../../rules/screen/club/fold-steps.ts';
import type { StageSlot } from '../../rules/screen/club/stage-slot.ts';
import type { SlotState } from './slot-state.ts';
import type { SplitProgress } from './split/use-split-board.ts';

/* How the stage's steps and keys reach a slot. Each answers whether the slot has taken it. */

export function stepSlot(slot: StageSlot, state: SlotState, delta: -1 | 1): boolean {
  const { word, book, deck, qa, fold } = state;
  switch (slot.kind) {
    case 'WORDS':
      // `in` tests the index against the array, so with 3 words a step on from place 2 asks for 3,
      // gets null and is refused, as is -1 at the start.
      return take(word, word.value + delta in slot.words ? word.value + delta : null);
    case 'STORY':
      return take(book, moveStoryDeck(slot.story, book.value, delta));
    case 'WARM_UP':
    case 'CARDS':
      // A step while a sound story is open only closes it; the deck keeps its place until the next
      // step.
      return closeSoundStory(state) || take(deck, stepDeck(slot.ui, deck.value, delta));
    case 'SPLIT':
      return state.split.value?.step(delta) ?? false;
    case 'QUESTIONS':
      return take(qa, moveQaSpot(qa.value, slot.board.cards, delta));
    case 'FOLD':
      return slot.guide && take(fold, stepFold(fold.value, delta));
    default:
      return false;
  }
}

export function keySlot(slot: StageSlot, state: SlotState, key: string, shift: boolean): boolean {
  const { book, deck, qa, swap } = state;
  switch (slot.kind) {
    case 'BUDDY':
      return buddyKeyAction(key) !== null && take(swap, !swap.value);
    case 'GAME': {
      const action = clubGameKey(key);
      if (action) state.game.value?.act(action);
      // The key counts as taken even when no game handle is there to act on it.
      return action !== null;
    }
    case 'STORY': {
      const action = storyDeckKey(key);
      // Taken whatever `stepSlot` answers, so a paging key at the end of the book is still used
      // up.
      if (action === 'GLOSS') book.value = nextGloss(slot.story, book.value);
      else if (action) stepSlot(slot, state, action === 'NEXT' ? 1 : -1);
      return action !== null;
    }
    case 'WARM_UP': {
      // This comes before the key is read, so whichever key arrives first closes an open story and
      // does nothing else.
      if (closeSoundStory(state)) return true;
      const action = storyKeyAction(key);
      if (action === 'PLAY') state.warmUp.value?.play();
      else if (action === 'STORY') state.warmUp.value?.toggleStory();
      else if (action) deck.value = stepStoryDeck(slot.ui, deck.value, action);
      return action !== null;
    }
    case 'CARDS': {
      const action = deckKeyNoPaging(key);
      return take(deck, action && stepStoryDeck(slot.ui, deck.value, action));
    }
    case 'SPLIT':
      return state.split.value?.key(key, shift) ?? false;
    case 'QUESTIONS': {
      const action = shift ? null : qaKey(key);
      return take(qa, action && stepQaView(qa.value, action, slot.board.cards));
    }
    default:
      return false;
  }
}

/** Escape. */
export function closeSlot(state: SlotState): boolean {
  // One press undoes one thing: an open story first, and the open question only if there was no
  // story.
  const { qa } = state;
  return (
    closeSoundStory(state) || (qa.value.spot !== null && take(qa, { ...qa.value, spot: null }))
  );
}

export function closeSoundStory({ warmUp }: SlotState): boolean {
  // `peek` reads the handle without subscribing, so a component or effect that calls this does not
  // run again when the handle changes.
  return warmUp.peek()?.closeStory() ?? false;
}

export type SlotPosition = Pick<ClubStatus, 'step' | 'steps' | 'dots' | 'mask'> &
  Pick<SplitProgress, 'tool' | 'journeyStep'>;

/** For the phone that steers the screen. */
export function slotPosition(slot: StageSlot, state: SlotState): SlotPosition {
  const at = (step: number, steps: number) => ({ step, steps, dots: null, mask: null, tool: null });
  switch (slot.kind) {
    case 'WORDS':
      return at(state.word.value, slot.words.length);
    case 'STORY':
      return at(state.book.value.at, storyDeckItems(slot.story).length);
    case 'WARM_UP':
    case 'CARDS':
      return at(state.deck.value.at, deckItems(slot.ui).length);
    case 'SPLIT':
      return state.split.value?.progress() ?? at(0, 0);
    case 'QUESTIONS': {
      const { cards } = slot.board;
      // Place 0 is the board with no card open, because `findIndex` then gives -1. With 3 cards
      // there are 4 places, and the last card is place 3.
      return at(cards.findIndex(({ id }) => id === state.qa.value.spot) + 1, cards.length + 1);
    }
    case 'FOLD':
      return slot.guide ? at(state.fold.value, FOLD_STEPS.length) : at(0, 0);
    default:
      return at(0, 0);
  }
}

/** What the class is not shown, or not yet, but whoever leads it has to know. */
export function lineForAdults(slot: StageSlot, state: SlotState): string | null {
  if (slot.kind === 'SPLIT') {
    const word = state.split.value?.wordToSay();
    return word ? `Say “${word}”.` : null;
  }
  const item = slot.kind === 'WARM_UP' && deckItems(slot.ui)[state.deck.value.at];
  const face = item && item.kind === 'CARD' && flashcardItem(item.card, PHONEMES);
  return face && face.kind === 'SOUND' ? face.cue : null;
}

/**
 * Null alone means that there is no move. False and 0 are real values: swapping back from true
 * writes false and still answers true.
 */
function take<Value>(place: Signal<Value>, next: Value | null): boolean {
  if (next !== null) place.value = next;
  return next !== null;
}
