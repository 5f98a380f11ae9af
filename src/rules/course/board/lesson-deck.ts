import { clamp } from '../../../base/clamp.ts';
import type { StoryPage, WholeClassContent } from '../lesson/lesson-script.ts';
import { type GlossToken, glossTokens } from './gloss-tokens.ts';

/** One item of a whole-class screen: its flashcards, then the cover and pages of its story. */
export type DeckItem =
  | { readonly kind: 'CARD'; readonly card: string; readonly n: number; readonly of: number }
  | { readonly kind: 'COVER'; readonly title: string }
  | { readonly kind: 'PAGE'; readonly page: StoryPage; readonly n: number; readonly of: number };

export interface DeckState {
  readonly at: number;
  /** The page token whose Igbo word is shown. */
  readonly gloss: number | null;
}

export type DeckAction =
  | { readonly kind: 'step'; readonly delta: number }
  | { readonly kind: 'gloss'; readonly token: number }
  | { readonly kind: 'gloss-next' };

export const DECK_START: DeckState = { at: 0, gloss: null };

export function deckItems({ flashcards, story }: WholeClassContent): DeckItem[] {
  const cards = flashcards.map(
    (card, i): DeckItem => ({ kind: 'CARD', card, n: i + 1, of: flashcards.length }),
  );
  if (!story) return cards;
  const { title, pages } = story;
  const shown = pages.map(
    (page, i): DeckItem => ({ kind: 'PAGE', page, n: i + 1, of: pages.length }),
  );
  return [...cards, { kind: 'COVER', title }, ...shown];
}

export function deckItemLabel(item: DeckItem | null | undefined): string {
  switch (item?.kind) {
    case 'CARD':
      return `Card ${item.n} of ${item.of}`;
    case 'COVER':
      return 'Cover';
    case 'PAGE':
      return `Page ${item.n} of ${item.of}`;
    default:
      return '';
  }
}

/** The text of the page shown, cut at its glossed words; nothing on cards and the cover. */
export function deckGlossTokens(content: WholeClassContent, state: DeckState): GlossToken[] {
  const item = deckItems(content)[state.at];
  return item?.kind === 'PAGE' ? glossTokens(item.page.text, item.page.glosses ?? []) : [];
}

/** The very same state when the action changes nothing. */
export function stepStoryDeck(
  content: WholeClassContent,
  state: DeckState,
  action: DeckAction,
): DeckState {
  if (action.kind === 'step') {
    const last = Math.max(deckItems(content).length - 1, 0);
    const at = clamp(state.at + action.delta, 0, last);
    return at === state.at ? state : { at, gloss: null };
  }
  const tokens = deckGlossTokens(content, state);
  if (action.kind === 'gloss') {
    if ((tokens[action.token]?.gloss ?? null) === null) return state;
    return { ...state, gloss: action.token === state.gloss ? null : action.token };
  }
  const next = tokens.findIndex(({ gloss }, i) => gloss !== null && i > (state.gloss ?? -1));
  const gloss = next < 0 ? null : next;
  return gloss === state.gloss ? state : { ...state, gloss };
}

/** Null when the deck does not move, so that the key can go to the next handler. */
export function stepDeck(
  content: WholeClassContent,
  state: DeckState,
  delta: number,
): DeckState | null {
  const next = stepStoryDeck(content, state, { kind: 'step', delta });
  return next === state ? null : next;
}

/** The arrow and page keys are missing on purpose: they change the view of the session. */
export function deckKeyNoPaging(key: string): DeckAction | null {
  switch (key) {
    case ' ':
    case 'Spacebar':
      return { kind: 'step', delta: 1 };
    case 'Backspace':
      return { kind: 'step', delta: -1 };
    case 'k':
    case 'K':
      return { kind: 'gloss-next' };
    default:
      return null;
  }
}

/** On the warm-up the space bar plays the card's sound and V opens its sound story. */
export function storyKeyAction(key: string): 'PLAY' | 'STORY' | DeckAction | null {
  switch (key) {
    case ' ':
    case 'Spacebar':
      return 'PLAY';
    case 'v':
    case 'V':
      return 'STORY';
    case 'Backspace':
      return { kind: 'step', delta: -1 };
    default:
      return null;
  }
}
