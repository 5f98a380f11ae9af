/*
 * Derives the game board's single button and its prompt from the game state, without keeping any
 * state.
 */
import type { ClubGameState } from '../../course/games/club-game/club-game-board.ts';

export interface GameButton {
  readonly id: 'restart' | 'spin' | 'tick' | 'next' | 'show';
  readonly label: string;
}

const TICK: GameButton = { id: 'tick', label: 'We read it ✓' };

/** The one button of the game board. `tiles` is how many the board has. */
export function gameButtonOf(
  { kind, marked, called, card, revealed }: ClubGameState,
  tiles: number,
): GameButton {
  if (kind === 'BINGO') {
    // A full board comes first, so that a number still called cannot bring back the tick button.
    if (marked.length === tiles) return { id: 'restart', label: 'New board' };
    // Compared with null because 0 is a valid called tile.
    return called === null ? { id: 'spin', label: 'SPIN' } : TICK;
  }
  if (!revealed) return kind === 'REAL_OR_ALIEN' ? { id: 'show', label: 'Show' } : TICK;
  // `card` counts from 0: with 6 tiles, card 5 is the last and offers a new round.
  return card + 1 < tiles
    ? { id: 'next', label: 'Next card' }
    : { id: 'restart', label: 'New round' };
}

export function gamePromptOf(
  { kind, marked, called, revealed }: ClubGameState,
  tiles: number,
  isSpinning: boolean,
): string {
  if (kind !== 'BINGO') return revealed ? 'Well done!' : 'Read your word!';
  if (isSpinning) return 'Spinning…';
  if (marked.length === tiles) return 'Full board! Well done, everyone.';
  // The called tile counts from 0, so 3 reads as #4.
  return called === null ? 'Who calls a number?' : `Active Tile #${called + 1}`;
}
