/*
 * Drives the state of a class game through its pure operations and checks phases, finished rounds,
 * seeds and the order of the games.
 */
import { expect, test } from 'vitest';
import { addClassStars } from '../game-tally.ts';
import { CLASS_GAME_IDS, type ClassGameId } from './class-game-ids.ts';
import {
  type ClassGameState,
  firstOpenRound,
  gameProgress,
  goToRound,
  newClassGame,
  nextClassGame,
  nextGamePhase,
  restartGame,
} from './class-game-play.ts';

/**
 * Does what the screen does with `NEXT_ROUND`: it opens the following round.
 */
function stepOn(state: ClassGameState): ClassGameState {
  const next = nextGamePhase(state);
  return next === 'NEXT_ROUND' ? goToRound(state, state.round + 1) : next;
}

test('the teacher steps through the phases of each round', () => {
  let state = newClassGame('BASKET', 7);
  // Two steps finish round 0, the third opens round 1, and two more finish that.
  for (let step = 0; step < 5; step++) state = stepOn(state);
  expect(state).toMatchObject({ round: 1, phase: 2, done: [0, 1] });
  expect(firstOpenRound(state)).toBe(2);
});

test('a round that is played again does not change how far the class has come', () => {
  const played: ClassGameState = { ...newClassGame('FLIP', 7), done: [0, 1], round: 1, phase: 1 };
  // `FLIP` has two phases, so one step finishes round 0 a second time; `done` must not list it
  // twice.
  const again = nextGamePhase(goToRound(played, 0)) as ClassGameState;
  expect(gameProgress(again)).toBe(2);
});

test('another round starts without the picks of the last one', () => {
  const state = { ...newClassGame('FLIP', 7), picks: [3], cursor: 3 };
  // `toBe` asks for the very same object, not just an equal one.
  expect(goToRound(state, 0)).toBe(state);
  expect(goToRound(state, 2)).toEqual({ ...newClassGame('FLIP', 7), round: 2 });
});

test('the same game again has new rounds', () => {
  expect(restartGame({ ...newClassGame('FLIP', 7), done: [0] })).toEqual(newClassGame('FLIP', 8));
  // The next seed would be 2 ** 31, which wraps to 0.
  expect(restartGame(newClassGame('FLIP', 2147483647)).seed).toBe(0);
  // The sign and the fraction are dropped before the remainder is taken.
  expect(newClassGame('FLIP', -1767600000123.7).seed).toBe(1767600000123 % 2 ** 31);
});

test('one key leads through all games and back to the quiz', () => {
  const met: (ClassGameId | null)[] = [];
  let current = nextClassGame(null);
  // Ends when the last game leads to null.
  for (; current; current = nextClassGame(current)) met.push(current);
  expect(met).toEqual(CLASS_GAME_IDS);
});

test('the class has between 0 and 12 stars', () => {
  expect([addClassStars(12, 1), addClassStars(0, -1), addClassStars(5, 1)]).toEqual([12, 0, 6]);
});
