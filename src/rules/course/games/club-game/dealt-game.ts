import type { Band } from '../../../model/levels.ts';
import type { GameContent } from '../../lesson/lesson-script.ts';
import { gameOfLevels } from '../tier-words.ts';
import {
  type ClubGameAction,
  type ClubGameState,
  clubGameStep,
  newClubGame,
} from './club-game-board.ts';

/** A lesson's game, and the levels whose words a new board leaves out. */
export interface GameWords {
  readonly ui: GameContent;
  /** The levels without children. */
  readonly empty?: readonly Band[];
}

/** A game with all that its board was dealt from. */
export interface DealtGame {
  /** The lesson's game as text. */
  readonly content: string;
  readonly empty: readonly Band[];
  readonly state: ClubGameState;
}

/**
 * The game as it stands, also when a level has got its first child since: the class keeps its board.
 * Another game or other words make a new one, and the stars stay.
 */
export function dealtGame(
  { ui, empty = [] }: GameWords,
  before: DealtGame | null,
  seed: number,
): DealtGame {
  const content = JSON.stringify(ui);
  if (before?.content === content) return before;
  return { content, empty, state: newClubGame(ui.game_id, seed, before?.state.stars) };
}

/** The lesson's game with the words that are on the board. */
export function wordsOnBoard({ ui }: GameWords, { empty }: DealtGame): GameContent {
  return gameOfLevels(ui, empty);
}

/** The very same game when nothing changes. A new round is for the levels that have children now. */
export function playDealtGame(
  game: DealtGame,
  action: ClubGameAction,
  words: GameWords,
): DealtGame {
  const state = clubGameStep(game.state, action, wordsOnBoard(words, game));
  if (state === game.state) return game;
  return { ...game, state, empty: action.kind === 'RESTART' ? (words.empty ?? []) : game.empty };
}
