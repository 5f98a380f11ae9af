/*
 * Holds the rules for which question card is open on the big screen and whether the answer is
 * shown. A key press becomes an action in qaKey, and stepQaView applies that action to the view
 * and cards it is given, passing steps on to moveQaSpot. The caller keeps the view and hands it
 * back each time, as no state lives here.
 */
import type { Band } from '../../model/levels.ts';
import type { QuestionCard } from '../story/story-questions.ts';

/** What the big screen shows of the question cards. */
export interface QaView {
  /** The id of the open card. */
  readonly spot: string | null;
  readonly answer: boolean;
}

export type QaAction =
  | { readonly kind: 'STEP'; readonly delta: number }
  | { readonly kind: 'ANSWER' }
  | { readonly kind: 'BAND'; readonly band: Band }
  | { readonly kind: 'SPOT'; readonly id: string }
  | { readonly kind: 'CLOSE' };

type Cards = readonly Pick<QuestionCard, 'id' | 'band' | 'answer'>[];

export const QA_VIEW_START: QaView = { spot: null, answer: false };

const BAND_KEYS: ReadonlyMap<string, Band> = new Map([
  ['q', 'B1'],
  ['w', 'B2'],
  ['e', 'INT'],
  ['r', 'ADV'],
]);

export function qaKey(key: string): QaAction | null {
  if (key === ' ' || key === 'Spacebar') return { kind: 'STEP', delta: 1 };
  if (key === 'Backspace') return { kind: 'STEP', delta: -1 };
  if (key === 'a' || key === 'A') return { kind: 'ANSWER' };
  const band = BAND_KEYS.get(key.toLowerCase());
  return band ? { kind: 'BAND', band } : null;
}

/** Null beyond either end. One step before the first card closes it. */
export function moveQaSpot(view: QaView, cards: Cards, delta: number): QaView | null {
  // With no card open, or an id that isn't among the cards, findIndex gives -1. A delta of 1 then
  // opens card 0, while a delta of -1 gives -2, which finds no card and ends in null.
  const at = cards.findIndex(({ id }) => id === view.spot) + delta;
  if (at === -1) return { ...view, spot: null };
  const card = cards[at];
  return card ? { ...view, spot: card.id } : null;
}

/** The very same view when the action changes nothing. */
export function stepQaView(view: QaView, action: QaAction, cards: Cards): QaView {
  switch (action.kind) {
    case 'STEP':
      return moveQaSpot(view, cards, action.delta) ?? view;
    case 'ANSWER':
      return cards.some(({ answer }) => answer !== null) ? { ...view, answer: !view.answer } : view;
    case 'BAND': {
      const ofBand = cards.filter(({ band }) => band === action.band);
      if (ofBand.length === 0) return view;
      // When the open card isn't of this band, -1 + 1 picks the band's first card. Repeating the
      // action walks through the band, and after its last card next is undefined, so the card
      // closes.
      const next = ofBand[ofBand.findIndex(({ id }) => id === view.spot) + 1];
      return { ...view, spot: next?.id ?? null };
    }
    case 'SPOT':
      if (!cards.some(({ id }) => id === action.id)) return view;
      return { ...view, spot: view.spot === action.id ? null : action.id };
    case 'CLOSE':
      return view.spot === null ? view : { ...view, spot: null };
  }
}
