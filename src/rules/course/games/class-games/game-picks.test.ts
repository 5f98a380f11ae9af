/*
 * Plays whole boards through pickInRound and checks what is locked, when a round ends and where
 * the cursor goes. Shells, tic-tac-toe and sentence rounds share one list of picks, and the state
 * of a board is worked out from that list again and again. A pick that is refused must return the
 * same state object.
 */
import { expect, test } from 'vitest';
import { GAME_BOARDS } from '../boards/game-boards.ts';
import { ticTacToeState } from '../tic-tac-toe.ts';
import { type ClassGameState, newClassGame } from './class-game-play.ts';
import type { GameRound } from './class-game-rounds.ts';
import { moveGameCursor, pickInRound } from './game-picks.ts';
import { classGameStatus } from './status-of-game.ts';

/** Pairs lie side by side: cards 0 and 1, 2 and 3, … */
const shells: GameRound = {
  game: 'FLIP',
  board: 'SHELLS',
  cards: GAME_BOARDS.picture_words.slice(0, 6).flatMap((word, pair) => [
    { pair, side: 'EN' as const, word },
    { pair, side: 'IG' as const, word },
  ]),
};

/**
 * "Pig," at index 3 stands where "big" belongs; its capital and comma test the clean labels.
 */
const sentence: GameRound = {
  game: 'CORRECT_NEXT',
  mode: 'CORRECT',
  story_id: 'share-corn',
  title: 'Ada Shares Her Corn',
  line: 0,
  picture: '',
  words: ['Ada', 'has', 'a', 'Pig,', 'red', 'pot.'],
  wrong: 3,
  right: 'big',
};

/**
 * The order lists the squares that Dez prefers, first choice first.
 */
const ticTacToe = (dez_order: number[]): GameRound => ({
  game: 'FLIP',
  board: 'TIC_TAC_TOE',
  cells: ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h', 'i'],
  dez_order,
});

const game = newClassGame('FLIP', 1);

/**
 * Each pick builds on the state after the one before, so the order of the cells matters.
 */
function pickAll(round: GameRound, cells: number[], state: ClassGameState = game): ClassGameState {
  return cells.reduce((played, cell) => pickInRound(played, round, cell), state);
}

/**
 * Reads the locked cells from the status, the way a phone gets them.
 */
const lockedIn = (state: ClassGameState, round: GameRound) => {
  const { board } = classGameStatus(state, round);
  return board?.kind === 'PICK' ? board.locked : null;
};

test('after a miss both shells close, and a pair stays open', () => {
  const oneOpen = pickAll(shells, [0]);
  expect(lockedIn(oneOpen, shells)).toEqual([0]);
  // An open shell is locked, so it can't make a pair with itself.
  expect(pickInRound(oneOpen, shells, 0)).toBe(oneOpen);

  // Cards 0 and 2 belong to pairs 0 and 1.
  const missed = pickAll(shells, [0, 2]);
  expect(lockedIn(missed, shells)).toEqual([]);
  // The missed picks stay in the list ahead of the new ones; the locked cells come back ascending
  // although 1 was picked first.
  expect(lockedIn(pickAll(shells, [1, 0], missed), shells)).toEqual([0, 1]);
});

test('the last pair ends the round, and then nothing can be picked', () => {
  const cleared = pickAll(shells, [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11]);
  expect(cleared).toMatchObject({ phase: 1, done: [0] });
  expect(lockedIn(cleared, shells)).toHaveLength(12);
  // The phase is no longer 0, which already stops the pick.
  expect(pickInRound(cleared, shells, 0)).toBe(cleared);
});

// The twelve shells are numbered 0 to 11, so 12 is the first one beyond the end.
test.each([12, -1, 0.5])('there is no shell %d to pick', cell => {
  expect(pickInRound(game, shells, cell)).toBe(game);
});

// Dez answers each pick that does not end the game. In the second row his next choice after 0, 1
// is 2, which would make a line, so he takes 3. In the third row only 2 and 6 are left and both
// would win, so he takes 2, the earlier in his order.
test.each([
  {
    plays: 'the class makes a line',
    dez: [8, 7, 6, 5, 4, 3, 2, 1, 0],
    picks: [0, 1, 2],
    board: 'CCC ... .DD',
    outcome: 'CLASS_LINE',
  },
  {
    plays: 'Dez leaves the square that would win',
    dez: [0, 1, 2, 3, 4, 5, 6, 7, 8],
    picks: [8, 4, 5],
    board: 'DD. DCC ..C',
    outcome: 'PLAYING',
  },
  {
    plays: 'Dez wins when every free square would',
    dez: [0, 1, 3, 2, 4, 5, 6, 7, 8],
    picks: [4, 5, 7, 8],
    board: 'DDD DCC .CC',
    outcome: 'DEZ_LINE',
  },
  {
    plays: 'the fifth square of the class fills the board',
    dez: [2, 3, 4, 7, 0, 1, 5, 6, 8],
    picks: [0, 1, 5, 6, 8],
    board: 'CCD DDC CDC',
    outcome: 'FULL',
  },
])('in tic-tac-toe $plays', ({ dez, picks, board, outcome }) => {
  const state = ticTacToeState({ dez_order: dez }, picks);
  // C is the class, D is Dez and a dot is a free square.
  const squares = state.owners.map(owner => owner?.charAt(0) ?? '.').join('');
  expect(squares).toBe(board.replaceAll(' ', ''));
  expect(state.outcome).toBe(outcome);
});

test('the squares of Dez are taken too', () => {
  const round = ticTacToe([4, 0, 1, 2, 3, 5, 6, 7, 8]);
  const played = pickAll(round, [8]);
  // Square 4 was never picked by the class: it is the answer of Dez to 8.
  expect(lockedIn(played, round)).toEqual([4, 8]);
  expect(pickInRound(played, round, 4)).toBe(played);
});

test('finding the wrong word ends the sentence', () => {
  // Pick 1 is a right word and the round goes on; pick 3 finds the wrong one.
  const corrected = pickAll(sentence, [1, 3], newClassGame('CORRECT_NEXT', 1));
  expect(corrected).toMatchObject({ picks: [1, 3], phase: 1, done: [0] });
  expect(classGameStatus(corrected, sentence).board).toMatchObject({
    labels: ['ada', 'has', 'a', 'pig', 'red', 'pot'],
  });
});

test('the cursor goes round the board and skips what is taken', () => {
  const first = pickInRound(game, shells);
  // Without a cell or a cursor, the first call only shows the cursor and picks nothing.
  expect(first.cursor).toBe(0);
  expect(moveGameCursor(game, shells, -1).cursor).toBe(11);

  const paired = pickAll(shells, [1, 0]);
  // The cursor stands on 0 after the last pick, and 1 is taken too.
  expect(moveGameCursor(paired, shells, 1).cursor).toBe(2);
  expect(moveGameCursor(paired, shells, -1).cursor).toBe(11);
  // With no cell given, the one under the cursor is picked.
  expect(pickInRound({ ...paired, cursor: 5 }, shells).picks).toEqual([1, 0, 5]);
});
