/*
 * Keeps the state of the club's game and works out the next state from each action, without
 * changing the old one. `clubGameKey` turns a key into an action, and `clubGameStep` deals with
 * stars and restarts itself and hands the rest to the bingo or the card rules. The state holds
 * only the seed, not the words or the order of calls, so every step that needs them must get the
 * same `ui`. Steps without effect return the object they were given, so callers can compare by
 * identity.
 */
import type { GameContent } from '../../lesson/lesson-script.ts';
import { addClassStars, gameSeed, withDone } from '../game-tally.ts';
import { GRID_CELLS } from '../tic-tac-toe.ts';
import { bingoBoard, cardCount, nextCall } from './club-game-cards.ts';

/*
 * The game that the whole club plays on one board, every class with words of its own level.
 */

export type ClubGameKind = 'BINGO' | 'REAL_OR_ALIEN' | 'TIER_CARDS';

/** Every step gives the very same state when nothing changes. */
export interface ClubGameState {
  readonly kind: ClubGameKind;
  /** The cards and the order of the calls follow from it. */
  readonly seed: number;
  /**
   * Stars outlast a restart, unlike the rest of the progress.
   */
  readonly stars: number;
  /** Bingo: the cell that is called and not yet read. */
  readonly called: number | null;
  /** Bingo: the cells that are read, in that order. */
  readonly marked: readonly number[];
  /**
   * Counts from 0; bingo leaves it there.
   */
  readonly card: number;
  readonly revealed: boolean;
  /** The cards that were revealed at least once, ascending. */
  readonly done: readonly number[];
}

type BoardAction =
  { readonly kind: 'NEXT' | 'BACK' } | { readonly kind: 'CALL'; readonly cell: number };

export type ClubGameAction =
  BoardAction | { readonly kind: 'RESTART' } | { readonly kind: 'STAR'; readonly delta: number };

type GameWords = Pick<GameContent, 'tiers'>;

export const GAME_KIND_NAMES: Readonly<Record<ClubGameKind, string>> = {
  BINGO: 'Bingo',
  REAL_OR_ALIEN: 'Real word or alien word?',
  TIER_CARDS: 'Read your word',
};

export function gameKindOf(gameId: string): ClubGameKind {
  if (gameId === 'BINGO_3X3') return 'BINGO';
  // Any other id, such as `SOUND_TRAIL_42`, plays as plain cards.
  return gameId === 'REAL_OR_ALIEN' ? 'REAL_OR_ALIEN' : 'TIER_CARDS';
}

export function newClubGame(gameId: string, seed: number, stars = 0): ClubGameState {
  return freshGame(gameKindOf(gameId), seed, stars);
}

export function clubGameStep(
  state: ClubGameState,
  action: ClubGameAction,
  ui: GameWords,
): ClubGameState {
  switch (action.kind) {
    case 'STAR': {
      const stars = addClassStars(state.stars, action.delta);
      // At the limit the sum stays the same, and so must the object.
      return stars === state.stars ? state : { ...state, stars };
    }
    case 'RESTART':
      return freshGame(state.kind, state.seed + 1, state.stars);
    default:
      // Only board actions are left here, since the cases above took the other two.
      return state.kind === 'BINGO' ? bingoStep(state, action, ui) : cardStep(state, action, ui);
  }
}

export function clubGameProgress(
  { kind, marked, done }: Pick<ClubGameState, 'kind' | 'marked' | 'done'>,
  ui: GameWords,
): { readonly progress: number; readonly track: number } {
  // Bingo loses a point when a mark is taken back; the cards do not, as `done` keeps what was
  // revealed once.
  return kind === 'BINGO'
    ? { progress: marked.length, track: GRID_CELLS.length }
    : { progress: done.length, track: cardCount(ui) };
}

export function clubGameKey(key: string): ClubGameAction | null {
  switch (key) {
    case ' ':
    case 'Enter':
      return { kind: 'NEXT' };
    case 'Backspace':
      return { kind: 'BACK' };
    case 'a':
    case 'A':
    case '+':
      return { kind: 'STAR', delta: 1 };
    case '-':
      return { kind: 'STAR', delta: -1 };
    case 'r':
    case 'R':
      return { kind: 'RESTART' };
    default:
      return null;
  }
}

function freshGame(kind: ClubGameKind, seed: number, stars: number): ClubGameState {
  const nothingPlayed = { called: null, marked: [], card: 0, revealed: false, done: [] };
  // Every seed passes through `gameSeed`, the one counted up by a restart as well.
  return { kind, seed: gameSeed(seed), stars, ...nothingPlayed };
}

function bingoStep(state: ClubGameState, action: BoardAction, ui: GameWords): ClubGameState {
  const { called, marked } = state;
  if (action.kind === 'BACK') {
    // BACK first drops an open call; only with none open does it turn the last mark into a call
    // again.
    if (called !== null) return { ...state, called: null };
    const last = marked.at(-1);
    return last === undefined ? state : { ...state, called: last, marked: marked.slice(0, -1) };
  }
  // An open call goes before a new one, so NEXT reads the called cell first and draws the next
  // cell after that.
  const cell =
    action.kind === 'CALL' ? action.cell : (called ?? nextCall(bingoBoard(ui, state.seed), marked));
  if (cell === null || !GRID_CELLS.includes(cell) || marked.includes(cell)) return state;
  // The same cell a second time marks it; a different one just moves the call.
  return cell === called
    ? { ...state, called: null, marked: [...marked, cell] }
    : { ...state, called: cell };
}

function cardStep(state: ClubGameState, action: BoardAction, ui: GameWords): ClubGameState {
  const { card, revealed, done } = state;
  switch (action.kind) {
    case 'NEXT':
      // Each card takes two steps, first to reveal it and then to move on, and the last one stays
      // revealed.
      if (!revealed) return { ...state, revealed: true, done: withDone(done, card) };
      return card + 1 < cardCount(ui) ? { ...state, card: card + 1, revealed: false } : state;
    case 'BACK':
      // Hiding a card leaves `done` alone. The card before comes back revealed, so BACK retraces
      // the steps of NEXT.
      if (revealed) return { ...state, revealed: false };
      return card > 0 ? { ...state, card: card - 1, revealed: true } : state;
    case 'CALL':
      return state;
  }
}
