/*
 * Checks how a club's changes to games are cleaned, stored, merged between two devices and applied
 * to a lesson's words. Valid settings are built through `setGameTypeOverride`, directly or by
 * `edited`, so trimming, stamping and the dropping of defaults all take part. Malformed settings
 * are cast to the config type instead, because stored values can have any shape.
 */
import { expect, test } from 'vitest';
import type { GameType, GameTypesConfig } from '../course/games/club-game/game-type-record.ts';
import { GAME_TYPE_DEFAULTS } from './game-type-defaults.ts';
import {
  clearGameTypeOverride,
  gameDisplaySettings,
  listGameTypes,
  mergeGameTypes,
  normalizeGameType,
  resolveGameType,
  setGameTypeOverride,
  trimGameRounds,
} from './game-types.ts';

const { STAND_UP, BINGO_3X3 } = GAME_TYPE_DEFAULTS;
const [MONDAY, TUESDAY] = ['2026-03-02T10:00:00.000Z', '2026-03-03T10:00:00.000Z'];
/**
 * Returns the whole setting, not the game, so one result can be passed as `stored` to the next
 * call to pile up edits.
 */
const edited = (game: GameType, name: string, at: string, stored?: GameTypesConfig) =>
  setGameTypeOverride(stored, { ...game, name }, at);

// Each row gives a stored record and the fields that then differ from the default. Rounds are
// rounded and clamped to 3–12, so 7.4 gives 7 and 13 gives 12, while a string or infinity gives
// null. A blank name falls back to the default but blank rules stay blank. In the last row 'no' is
// not `false`, so the stars stay on, and the stored board is ignored.
test.each([
  [{ rounds: 2 }, { rounds: 3 }],
  [{ rounds: 13 }, { rounds: 12 }],
  [{ rounds: 7.4 }, { rounds: 7 }],
  [{ rounds: '7' }, { rounds: null }],
  [{ rounds: Number.POSITIVE_INFINITY }, { rounds: null }],
  [{ name: '   ' }, { name: 'Stand up' }],
  [{ name: ` ${'x'.repeat(50)}` }, { name: 'x'.repeat(40) }],
  [{ rules: '  ' }, { rules: '' }],
  [{ name: 7, rules: null, stars: 'no', board: 'BINGO' }, {}],
])('a stored %j reads as %j', (stored, differences) => {
  expect(normalizeGameType(stored, 'STAND_UP')).toEqual({ ...STAND_UP, ...differences });
});

test('a board of fixed size has no number of cards, and an unknown game is plain word cards', () => {
  expect(normalizeGameType({ rounds: 5 }, 'BINGO_3X3').rounds).toBeNull();
  expect(resolveGameType(null, 'HOPSCOTCH')).toMatchObject({ name: 'Read your word', rules: '' });
});

test.each([7, 'games', { games: null }, { games: { STAND_UP: 'x' } }])(
  'the setting %j from another device leaves the games as they came',
  junk => {
    const club_game_types = junk as unknown as GameTypesConfig;
    expect(listGameTypes({ club_game_types })).toEqual(Object.values(GAME_TYPE_DEFAULTS));
    // An edit must also succeed on top of a malformed setting.
    expect(edited(BINGO_3X3, 'Lotto', MONDAY, club_game_types)?.games.BINGO_3X3?.name).toBe(
      'Lotto',
    );
  },
);

test('only games that differ from their defaults are stored', () => {
  const both = edited(BINGO_3X3, ' Lotto ', TUESDAY, edited(STAND_UP, 'Kunie', MONDAY));
  expect(both?.games.BINGO_3X3).toEqual({ ...BINGO_3X3, name: 'Lotto', updated_at: TUESDAY });
  // Trimming makes this name equal to the default, so the override is removed rather than stored,
  // and only STAND_UP is left.
  const one = edited(BINGO_3X3, 'Bingo ', TUESDAY, both);
  expect(Object.keys(one!.games)).toEqual(['STAND_UP']);
  expect(clearGameTypeOverride(one, 'STAND_UP')).toBeUndefined();
});

test('two devices come to the same games whichever of them merges', () => {
  // The bingo edits carry the same stamp, so the tie must be settled without regard to argument
  // order. For STAND_UP the Tuesday edit wins.
  const here = edited(BINGO_3X3, 'Aaa', MONDAY, edited(STAND_UP, 'Later', TUESDAY));
  const there = edited(STAND_UP, 'Sooner', MONDAY, edited(BINGO_3X3, 'Bbb', MONDAY));
  const merged = mergeGameTypes(here, there);
  expect(Object.values(merged!.games).map(({ name }) => name)).toEqual(['Bbb', 'Later']);
  // Comparing the JSON text also checks the order of keys, which `toEqual` would ignore.
  expect(JSON.stringify(mergeGameTypes(there, here))).toBe(JSON.stringify(merged));
});

test('a new name holds against the copy of a device whose clock ran ahead', () => {
  const theirs = edited(STAND_UP, 'Kunie', '2027-03-02T10:00:00.000Z');
  // MONDAY is a year before the stored stamp, so this edit wins only if its own stamp is moved
  // past the stored one.
  const mine = edited(STAND_UP, 'Stand tall', MONDAY, theirs);
  expect(mergeGameTypes(theirs, mine)!.games.STAND_UP!.name).toBe('Stand tall');
});

test('the number of cards caps word-card games only', () => {
  const words = (count: number) => Array.from({ length: count }, (_, i) => `w${i}`);
  const game = { game_id: 'STAND_UP', tiers: { B1: words(8), B2: words(8), INT_ADV: words(3) } };
  const club_game_types = setGameTypeOverride(undefined, { ...STAND_UP, rounds: 5 }, MONDAY);
  const settings = gameDisplaySettings({ club_game_types }, 'STAND_UP', () => true);
  expect(trimGameRounds(game, settings).tiers).toEqual({
    B1: words(5),
    B2: words(5),
    INT_ADV: words(3),
  });
  // The settings still hold 5 rounds, so it is the kind of game that prevents the cut. `toBe`
  // checks that the very same object comes back, not a copy.
  const bingo = { ...game, game_id: 'BINGO_3X3' };
  expect(trimGameRounds(bingo, settings)).toBe(bingo);
  expect(trimGameRounds(game, { rounds: null })).toBe(game);
});
