/*
 * Plays short runs of actions on a dealt game and checks what outlives a change of game or of
 * levels. `play` deals from seed 7 and folds the actions over that game, so each test starts from
 * a known board.
 */
import { expect, test } from 'vitest';
import type { GameContent } from '../../lesson/lesson-script.ts';
import type { ClubGameAction } from './club-game-board.ts';
import {
  type DealtGame,
  dealtGame,
  type GameWords,
  playDealtGame,
  wordsOnBoard,
} from './dealt-game.ts';

const ui: GameContent = {
  part: 'GAME',
  game_id: 'BINGO_3X3',
  tiers: { B1: ['sat', 'pin'], B2: ['ship', 'chat'], INT_ADV: ['basket', 'happen'] },
};
/**
 * B2 has words in `ui` but no children, so its words stay off the first board.
 */
const started = { ui, empty: ['B2'] } as const;

function play(words: GameWords, ...kinds: ('NEXT' | 'STAR' | 'RESTART')[]): DealtGame {
  const actionOf = (kind: (typeof kinds)[number]): ClubGameAction =>
    kind === 'STAR' ? { kind, delta: 1 } : { kind };
  return kinds.reduce(
    (game, kind) => playDealtGame(game, actionOf(kind), words),
    dealtGame(words, null, 7),
  );
}

test('another game makes a new board and leaves the class its stars', () => {
  const game = play(started, 'NEXT', 'NEXT', 'STAR', 'STAR');
  const other = dealtGame({ ui: { ...ui, game_id: 'REAL_OR_ALIEN' } }, game, 99);
  expect(other.state).toMatchObject({ kind: 'REAL_OR_ALIEN', seed: 99, stars: 2, marked: [] });
});

test('a level that gets its first child joins in with the next board', () => {
  const game = play(started, 'NEXT', 'NEXT', 'STAR');
  const later = { ui, empty: [] };
  // Only the text of `ui` is compared, so the same object comes back and seed 99 goes unused.
  expect(dealtGame(later, game, 99)).toBe(game);
  expect(wordsOnBoard(later, game).tiers.B2).toEqual([]);

  const next = playDealtGame(game, { kind: 'RESTART' }, later);
  // The seed moves on from the game's own 7 to 8.
  expect(next.state).toMatchObject({ stars: 1, marked: [], seed: 8 });
  expect(wordsOnBoard(later, next).tiers.B2).toEqual(['ship', 'chat']);
});
