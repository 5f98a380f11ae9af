/**
 * Maps a key press and the current place among the cards to one action, or to null when the key is
 * not ours. It is a pure function: the caller carries out the action and passes the new place with
 * the next press.
 */
export type CardAction =
  | { type: 'GO'; index: number }
  | { type: 'TOGGLE_BLANK' }
  | { type: 'CLOSE_LIST' }
  | { type: 'BACK' };

export interface CardPlace {
  index: number;
  count: number;
  isListOpen: boolean;
}

interface KeyPress {
  key: string;
  ctrlKey?: boolean;
  metaKey?: boolean;
  altKey?: boolean;
}

/** What a key does on the card screen; null leaves the key to the browser. */
export function cardKeyAction(press: KeyPress, place: CardPlace): CardAction | null {
  // Combinations such as Ctrl+B stay with the browser. Shift is not looked at, so both b and B are
  // matched below.
  if (press.ctrlKey || press.metaKey || press.altKey) return null;
  // Moves stop at both ends without wrapping, and going to the open card is no action.
  const goTo = (index: number): CardAction | null =>
    index >= 0 && index < place.count && index !== place.index ? { type: 'GO', index } : null;
  switch (press.key) {
    case 'Escape':
      return { type: place.isListOpen ? 'CLOSE_LIST' : 'BACK' };
    case 'ArrowRight':
    case 'PageDown':
      return goTo(place.index + 1);
    case 'ArrowLeft':
    case 'PageUp':
      return goTo(place.index - 1);
    case 'b':
    case 'B':
      return { type: 'TOGGLE_BLANK' };
    default:
      // Digits count from 1 and indexes from 0: with seven cards, 7 gives index 6, while 8 gives 7
      // and is refused.
      return /^[1-9]$/.test(press.key) ? goTo(Number(press.key) - 1) : null;
  }
}
