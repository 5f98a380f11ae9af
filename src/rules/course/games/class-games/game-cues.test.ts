/*
 * Checks the progress line of each listed game.
 */
import { expect, test } from 'vitest';
import { gameProgressLine } from './game-cues.ts';

// The same numbers go in each time, so only the wording differs.
test.each([
  ['TRAP_BUSTER', 'Dez: 3 of 8 stones'],
  ['BASKET', 'Wheel: 3 of 8 turns'],
  ['LETTER_JUMP', 'Jumps: 3 of 8 words'],
  ['FLIP', 'Boards done: 3 of 8'],
  ['MIND_MAP', 'Themes done: 3 of 8'],
  ['CORRECT_NEXT', 'Rounds done: 3 of 8'],
] as const)('in %s the class has come as far as "%s"', (game, line) => {
  expect(gameProgressLine(game, 3, 8)).toBe(line);
});
