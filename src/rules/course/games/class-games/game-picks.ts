import { GRID_CELLS, ticTacToeState } from '../tic-tac-toe.ts';
import { type ClassGameState, finishRound } from './class-game-play.ts';
import type { GameRound } from './class-game-rounds.ts';
import { checkCorrectPicks } from './correct-next.ts';
import { shellFlipState } from './shell-flip.ts';

/** How many cells of a round the class can pick from; none in rounds without picks. */
export function pickCount(round: GameRound): number {
  switch (round.game) {
    case 'FLIP':
      return round.board === 'SHELLS' ? round.cards.length : GRID_CELLS.length;
    case 'CORRECT_NEXT':
      return round.mode === 'CORRECT' ? round.words.length : 0;
    default:
      return 0;
  }
}

/** The cells that can't be picked now, ascending. */
export function lockedCells(round: GameRound, picks: readonly number[]): number[] {
  return takenCells(round, picks).sort((a, b) => a - b);
}

export function isRoundComplete(round: GameRound, picks: readonly number[]): boolean {
  switch (round.game) {
    case 'FLIP':
      return round.board === 'SHELLS'
        ? shellFlipState(round, picks).cleared
        : ticTacToeState(round, picks).outcome !== 'PLAYING';
    case 'CORRECT_NEXT':
      return round.mode === 'CORRECT' && checkCorrectPicks(round, picks).found;
    default:
      return false;
  }
}

/** Picks the given cell, or else the one under the cursor; without either it shows the cursor. */
export function pickInRound(
  state: ClassGameState,
  round: GameRound,
  index?: number,
): ClassGameState {
  if (state.phase !== 0) return state;
  const cell = index ?? state.cursor;
  if (cell === undefined) return moveGameCursor(state, round, 1);

  const picks = state.picks ?? [];
  const isCell = Number.isInteger(cell) && cell >= 0 && cell < pickCount(round);
  if (!isCell || lockedCells(round, picks).includes(cell)) return state;

  const picked = { ...state, picks: [...picks, cell], cursor: cell };
  return isRoundComplete(round, picked.picks) ? finishRound(picked) : picked;
}

/** Moves to the next cell that can be picked, round the end of the board. */
export function moveGameCursor(
  state: ClassGameState,
  round: GameRound,
  delta: 1 | -1,
): ClassGameState {
  const count = pickCount(round);
  const locked = lockedCells(round, state.picks ?? []);
  let cell = state.cursor ?? (delta === 1 ? -1 : 0);
  for (let step = 0; step < count; step++) {
    cell = (cell + delta + count) % count;
    if (!locked.includes(cell)) return cell === state.cursor ? state : { ...state, cursor: cell };
  }
  return state;
}

function takenCells(round: GameRound, picks: readonly number[]): number[] {
  if (round.game !== 'FLIP') return [...picks];
  if (round.board === 'TIC_TAC_TOE') {
    const { owners } = ticTacToeState(round, picks);
    return GRID_CELLS.filter(cell => owners[cell] !== null);
  }
  const { matched, open } = shellFlipState(round, picks);
  return open.length === 1 ? [...matched, ...open] : [...matched];
}
