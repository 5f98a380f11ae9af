/*
 * Plays whole games through `clubGameStep` and checks the state that comes out. `play` runs a list
 * of actions from a new game with five stars, and the small word lists make three rounds of cards.
 * Where a step must change nothing, `toBe` asks for the very same object and not just an equal
 * one.
 */
import { expect, test } from 'vitest';
import {
  type ClubGameAction,
  clubGameProgress,
  clubGameStep,
  newClubGame,
} from './club-game-board.ts';
import { bingoBoard, completedLines, tierCards } from './club-game-cards.ts';

const ui = {
  tiers: { B1: ['sat', 'pin', 'zib'], B2: ['ship', 'chat'], INT_ADV: ['basket', 'happen'] },
  alien_words: ['zib'],
};

const play = (game: string, actions: ClubGameAction[], seed = 1) =>
  actions.reduce((state, action) => clubGameStep(state, action, ui), newClubGame(game, seed, 5));

const NEXT = { kind: 'NEXT' } as const;
const BACK = { kind: 'BACK' } as const;

test('a bingo of one seed has the same cards and calls everywhere', () => {
  const board = bingoBoard(ui, 1);
  // The order names each of the nine cells once; the bingo tests below count on cell 2 as the
  // first call.
  expect(board.order).toEqual([2, 5, 0, 3, 4, 7, 8, 6, 1]);
  expect(board.cells).toHaveLength(9);
  expect(board).toEqual(bingoBoard(ui, 1));
});

test('every class has a card of its own in each cell, and made-up words are known as such', () => {
  const rows = tierCards(ui, 4);
  // B2 has only two words for three rows, so a short list has to start over.
  expect(rows).toHaveLength(3);
  expect(rows.map(row => row.map(({ tier }) => tier).join())).toEqual(
    Array(3).fill('B1,B2,INT,ADV'),
  );
  const aliens = rows.flat().filter(({ alien }) => alien);
  expect(aliens).toEqual([{ tier: 'B1', text: 'zib', alien: true }]);
});

test('advanced readers at another lesson have words of their own', () => {
  const own = { tiers: { ...ui.tiers, ADV: ['umbrella'] } };
  expect(tierCards(own, 4)[0]?.at(-1)?.text).toBe('umbrella');
});

test('a called cell is marked once it is read, and can be taken back', () => {
  expect(play('BINGO_3X3', [NEXT]).called).toBe(2);
  const marked = play('BINGO_3X3', [NEXT, NEXT]);
  expect(marked).toMatchObject({ called: null, marked: [2] });
  expect(clubGameStep(marked, { kind: 'CALL', cell: 2 }, ui)).toBe(marked);
  expect(clubGameStep(marked, { kind: 'CALL', cell: 9 }, ui)).toBe(marked);
  expect(clubGameStep(marked, BACK, ui)).toMatchObject({ called: 2, marked: [] });
  // A call by hand replaces the open call without marking it: cell 2 stays free, and the second
  // call of 7 marks 7, just as NEXT would.
  expect(play('BINGO_3X3', [NEXT, { kind: 'CALL', cell: 7 }, { kind: 'CALL', cell: 7 }])).toEqual(
    play('BINGO_3X3', [{ kind: 'CALL', cell: 7 }, NEXT]),
  );
});

test('a full bingo board stays as it is', () => {
  // Two steps for each of nine cells, one to call it and one to mark it.
  const full = play('BINGO_3X3', Array(18).fill(NEXT));
  expect(full.marked).toHaveLength(9);
  expect(clubGameStep(full, NEXT, ui)).toBe(full);
  expect(completedLines(full.marked)).toHaveLength(8);
  // Cell 0 adds no line, because its diagonal still lacks 8 and its row and column are open too.
  expect(completedLines([2, 4, 6, 0])).toEqual([[2, 4, 6]]);
});

test('each card is shown, then revealed, and the last one stays', () => {
  // This id has no kind of its own and falls back to the plain cards. Five steps reveal the third
  // card, and the sixth changes nothing.
  const last = play('SOUND_TRAIL_42', Array(6).fill(NEXT));
  expect(last).toMatchObject({ card: 2, revealed: true, done: [0, 1, 2] });
  expect(clubGameStep(last, NEXT, ui)).toBe(last);
  expect(clubGameProgress(last, ui)).toEqual({ progress: 3, track: 3 });

  // Going back from a hidden card opens the one before it, which still counts as done.
  const back = play('SOUND_TRAIL_42', [NEXT, NEXT, BACK]);
  expect(back).toMatchObject({ card: 0, revealed: true, done: [0] });
  const start = newClubGame('SOUND_TRAIL_42', 1);
  expect(clubGameStep(start, BACK, ui)).toBe(start);
});

test('a new round keeps the stars of the class, which end at 12', () => {
  const stars = Array<ClubGameAction>(10).fill({ kind: 'STAR', delta: 1 });
  // Five stars and ten more are cut to 12. The revealed card is gone after the restart, and the
  // seed has gone up by one.
  const again = play('REAL_OR_ALIEN', [...stars, NEXT, { kind: 'RESTART' }]);
  expect(again).toEqual(newClubGame('REAL_OR_ALIEN', 2, 12));
});
