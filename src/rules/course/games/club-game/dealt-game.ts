import {
  isFields,
  isListOf,
  isOneOf,
  isText,
  isWholeNumber,
  parseJson,
} from '../../../../base/fields.ts';
import { BANDS, type Band } from '../../../model/levels.ts';
import type { GameContent } from '../../lesson/lesson-script.ts';
import { gameOfLevels } from '../tier-words.ts';
import {
  type ClubGameAction,
  type ClubGameState,
  clubGameStep,
  GAME_KIND_NAMES,
  newClubGame,
} from './club-game-board.ts';

/** A lesson's game, and the levels whose words a new board leaves out. */
export interface GameWords {
  readonly ui: GameContent;
  /** The levels without children. */
  readonly empty?: readonly Band[];
}

/** A game with all that its board was dealt from, so that it comes back the same after a reload. */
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

/** Null for anything but a game that was written as JSON. */
export function parseDealtGame(text: string | null): DealtGame | null {
  const stored = parseJson(text ?? '');
  if (!isFields(stored)) return null;
  const { content, empty, state } = stored;
  const isLevel = (level: unknown): level is Band => isOneOf(BANDS, level);
  return isText(content) && isListOf(empty, isLevel) && isGameState(state)
    ? { content, empty, state }
    : null;
}

function isGameState(value: unknown): value is ClubGameState {
  if (!isFields(value)) return false;
  const { kind, seed, stars, called, marked, card, revealed, done } = value;
  return (
    isOneOf(Object.keys(GAME_KIND_NAMES), kind) &&
    [seed, stars, card].every(isCount) &&
    (called === null || isCount(called)) &&
    isListOf(marked, isCount) &&
    isListOf(done, isCount) &&
    typeof revealed === 'boolean'
  );
}

function isCount(value: unknown): value is number {
  return isWholeNumber(value, 0, Number.MAX_SAFE_INTEGER);
}
