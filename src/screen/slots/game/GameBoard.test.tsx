/*
 * Mounts the game board for two games with several seeds and checks that no word stands on two
 * tiles of the same board.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { newClubGame } from '../../../rules/course/games/club-game/club-game-board.ts';
import type { GameContent } from '../../../rules/course/lesson/lesson-script.ts';
import { mount } from '../../../testing/mount.tsx';
import { GameBoard } from './GameBoard.tsx';

test.each(['BINGO_3X3', 'STAND_UP'] as const)('the board of %s shows no word twice', game_id => {
  const tiers = {
    B1: ['sat', 'tap', 'tip', 'pin', 'nap', 'pan'],
    B2: ['bee', 'feet', 'corn', 'tie', 'pie', 'green'],
    // Two classes read from this list.
    INT_ADV: ['trip', 'brick', 'tree', 'truck', 'drum', 'grain'],
  };
  const ui: GameContent = { part: 'GAME', game_id, tiers };
  // The deal depends on the seed, so one lucky seed would prove little.
  for (let seed = 0; seed < 8; seed++) {
    const host = mount(
      <GameBoard ui={ui} game={newClubGame(game_id, seed)} onplay={() => undefined} />,
    );
    // Looks inside this host only, so tiles of a board from another seed are not counted.
    const tiles = page.elementLocator(host).getByTestId('club-tile-word').elements();
    const words = tiles.map(tile => tile.textContent);
    // Without this, a board with no tiles would pass the next check as 0 equals 0.
    expect(words.length).toBeGreaterThan(5);
    // Nine tiles with one word repeated give a set of eight and fail; the message then lists the
    // words.
    expect(new Set(words).size, `${words}`).toBe(words.length);
  }
});
