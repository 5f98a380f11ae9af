import { clamp } from '../../base/clamp.ts';
import { isFields, isOneOf, withField } from '../../base/fields.ts';
import { laterEdit, nextStamp, stampOf } from '../../base/stamps.ts';
import { trimmedTo } from '../../base/typed-text.ts';
import { GAME_KIND_NAMES, gameKindOf } from '../course/games/club-game/club-game-board.ts';
import {
  GAME_TYPE_IDS,
  type GameType,
  type GameTypeId,
  type GameTypesConfig,
} from '../course/games/club-game/game-type-record.ts';
import type { GameContent } from '../course/lesson/lesson-script.ts';
import type { ClubConfig } from '../model/club-config.ts';
import { GAME_TYPE_DEFAULTS } from './game-type-defaults.ts';

export const GAME_NAME_MAX = 40;
export const GAME_RULES_MAX = 600;
export const GAME_ROUNDS = { min: 3, max: 12 } as const;

/** What the big screen takes from a game type. */
export type GameDisplaySettings = Pick<GameType, 'name' | 'stars' | 'rounds'>;

type GamesConfig = Pick<ClubConfig, 'club_game_types'> | null | undefined;

/** Nothing while the club has changed no game. */
type StoredGameTypes = GameTypesConfig | undefined;

export function isGameTypeId(value: unknown): value is GameTypeId {
  return isOneOf(GAME_TYPE_IDS, value);
}

/** A stored change made sound: what can't be read takes the game's default. */
export function normalizeGameType(override: unknown, id: GameTypeId): GameType {
  const { name, rules, stars, rounds, updated_at } = isFields(override) ? override : {};
  const plain = GAME_TYPE_DEFAULTS[id];
  const hasRounds = plain.board === 'TIER_CARDS' && Number.isFinite(rounds);
  return {
    id,
    name: (typeof name === 'string' && trimmedTo(name, GAME_NAME_MAX)) || plain.name,
    board: plain.board,
    rules: typeof rules === 'string' ? trimmedTo(rules, GAME_RULES_MAX) : plain.rules,
    stars: stars !== false,
    rounds: hasRounds
      ? clamp(Math.round(rounds as number), GAME_ROUNDS.min, GAME_ROUNDS.max)
      : null,
    ...(typeof updated_at === 'string' && { updated_at }),
  };
}

/** A game as the club has it now; plain word cards for a game that is not in the catalogue. */
export function resolveGameType(config: GamesConfig, id: string): GameType {
  if (!isGameTypeId(id)) {
    const board = gameKindOf(id);
    return { ...GAME_TYPE_DEFAULTS.STAND_UP, name: GAME_KIND_NAMES[board], board, rules: '' };
  }
  const override = overrideOf(config?.club_game_types, id);
  return override ? normalizeGameType(override, id) : GAME_TYPE_DEFAULTS[id];
}

export function listGameTypes(config: GamesConfig): GameType[] {
  return GAME_TYPE_IDS.map(id => resolveGameType(config, id));
}

export function isDefaultGameType(game: GameType): boolean {
  const plain = GAME_TYPE_DEFAULTS[game.id];
  return (['name', 'rules', 'stars', 'rounds'] as const).every(key => game[key] === plain[key]);
}

export function setGameTypeOverride(
  stored: StoredGameTypes,
  edit: GameType,
  now: string,
): StoredGameTypes {
  const game = normalizeGameType(edit, edit.id);
  if (isDefaultGameType(game)) return clearGameTypeOverride(stored, edit.id);
  const updated_at = nextStamp(now, stampOf(overrideOf(stored, edit.id)));
  return withOverride(stored, edit.id, { ...game, updated_at });
}

export function clearGameTypeOverride(stored: StoredGameTypes, id: GameTypeId): StoredGameTypes {
  return withOverride(stored, id, undefined);
}

/** A name that the class may not read gives way to the game's usual one. */
export function gameDisplaySettings(
  config: GamesConfig,
  id: string,
  mayRead: (text: string) => boolean,
): GameDisplaySettings {
  const { name, stars, rounds } = resolveGameType(config, id);
  return { name: mayRead(name) ? name : resolveGameType(null, id).name, stars, rounds };
}

/** The lesson's game with no more cards than the club wants; the same game when there is no limit. */
export function trimGameRounds<Game extends Pick<GameContent, 'game_id' | 'tiers'>>(
  game: Game,
  { rounds }: Pick<GameDisplaySettings, 'rounds'>,
): Game {
  if (rounds === null || gameKindOf(game.game_id) !== 'TIER_CARDS') return game;
  const { B1, B2, INT_ADV, ADV } = game.tiers;
  const cut = (words: readonly string[]) => words.slice(0, rounds);
  const tiers = { B1: cut(B1), B2: cut(B2), INT_ADV: cut(INT_ADV), ...(ADV && { ADV: cut(ADV) }) };
  return { ...game, tiers };
}

/**
 * The club setting `club_game_types` of two devices as one: for each game the later edit, whichever
 * device asks. The values are as stored, of any shape; they are cleaned when they are read.
 */
export function mergeGameTypes(a: StoredGameTypes, b: StoredGameTypes): StoredGameTypes {
  if (a == null || b == null) return a ?? b ?? undefined;
  const games = GAME_TYPE_IDS.flatMap(id => {
    const winner = laterEdit(overrideOf(a, id), overrideOf(b, id));
    return winner ? [[id, winner] as const] : [];
  });
  return games.length > 0 ? { games: Object.fromEntries(games) } : undefined;
}

function overrideOf(stored: StoredGameTypes, id: GameTypeId): GameType | undefined {
  const override = stored?.games?.[id];
  return isFields(override) ? override : undefined;
}

function withOverride(
  stored: StoredGameTypes,
  id: GameTypeId,
  override: GameType | undefined,
): StoredGameTypes {
  const before: GameTypesConfig['games'] = isFields(stored?.games) ? stored.games : {};
  const games = withField(before, id, override);
  return Object.keys(games).length > 0 ? { games } : undefined;
}
