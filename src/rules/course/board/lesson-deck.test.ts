/*
 * Checks how the deck of a whole-class screen is listed, stepped through and opened at its
 * glosses, with two screens of the sample lesson.
 */
import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../../content/seasons/sample-lesson.ts';
import { screenOf } from '../lesson/lesson-script.ts';
import {
  DECK_START,
  type DeckState,
  deckItemLabel,
  deckItems,
  deckKeyNoPaging,
  stepDeck,
  stepStoryDeck,
} from './lesson-deck.ts';

const BOOK = screenOf(SAMPLE_LESSON, 'P2')!.big_screen_ui;
const WARM_UP = screenOf(SAMPLE_LESSON, 'P1')!.big_screen_ui;

test('a picture book opens on its cover, a warm-up on its first card', () => {
  expect(deckItems(BOOK).map(deckItemLabel)).toEqual([
    'Cover',
    'Page 1 of 4',
    'Page 2 of 4',
    'Page 3 of 4',
    'Page 4 of 4',
  ]);
  expect(deckItemLabel(deckItems(WARM_UP)[0])).toBe('Card 1 of 8');
});

test('at its ends the deck stays as it is and leaves the key to others', () => {
  // `toBe` matters here: the deck returns the same object when nothing changes, and `stepDeck`
  // compares by identity to answer null.
  expect(stepStoryDeck(BOOK, DECK_START, { kind: 'step', delta: -1 })).toBe(DECK_START);
  expect(stepDeck(BOOK, DECK_START, -1)).toBeNull();
  // Moving to another page closes the open gloss, since its token number belongs to the old page.
  expect(stepDeck(BOOK, { at: 1, gloss: 1 }, 1)).toEqual({ at: 2, gloss: null });
  expect(deckKeyNoPaging('ArrowRight')).toBeNull();
});

test('the Igbo words of a page open one after the other, then close', () => {
  const glosses: (number | null)[] = [];
  let state: DeckState = { at: 1, gloss: null };
  for (let i = 0; i < 3; i += 1) {
    state = stepStoryDeck(BOOK, state, { kind: 'gloss-next' });
    glosses.push(state.gloss);
  }
  // These are places among the page's tokens, not in its gloss list. Tokens 0 and 2 have no gloss
  // and are skipped; after 3 none is left, so the gloss closes.
  expect(glosses).toEqual([1, 3, null]);
  // Token 0 is plain text, so asking for its gloss changes nothing.
  expect(stepStoryDeck(BOOK, state, { kind: 'gloss', token: 0 })).toBe(state);
});
