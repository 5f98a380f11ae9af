import { compareCodeUnits } from '../../base/compare.ts';
import { type Fields, isFields } from '../../base/fields.ts';

/** The games that end a lesson, in the order of every list of them. */
export const GAME_TYPE_IDS = [
  'BINGO_3X3',
  'REAL_OR_ALIEN',
  'STAND_UP',
  'STAND_OR_SQUAT',
  'WORD_CHAIN_SPINNER',
  'TRICKY_WORD_BOMB',
  'SOUND_TRAIL_42',
  'COPY_MY_VOICE',
  'JUMP_LEFT_RIGHT',
] as const;
export type GameTypeId = (typeof GAME_TYPE_IDS)[number];

/**
 * The club setting `club_game_types` of two devices as one: for each game the later edit, whichever
 * device asks. The values are as stored, of any shape; they are cleaned when they are read.
 */
export function mergeGameTypes(a: unknown, b: unknown): unknown {
  if (a == null || b == null) return a ?? b ?? undefined;
  const games = GAME_TYPE_IDS.flatMap(id => {
    const winner = laterEdit(overrideOf(a, id), overrideOf(b, id));
    return winner ? [[id, winner] as const] : [];
  });
  return games.length > 0 ? { games: Object.fromEntries(games) } : undefined;
}

function overrideOf(stored: unknown, id: GameTypeId): Fields | undefined {
  const override = isFields(stored) && isFields(stored.games) ? stored.games[id] : undefined;
  return isFields(override) ? override : undefined;
}

function laterEdit(a: Fields | undefined, b: Fields | undefined): Fields | undefined {
  if (!a || !b) return a ?? b;
  const stampOf = ({ updated_at }: Fields) => (typeof updated_at === 'string' ? updated_at : '');
  const order =
    compareCodeUnits(stampOf(a), stampOf(b)) ||
    compareCodeUnits(JSON.stringify(a), JSON.stringify(b));
  return order < 0 ? b : a;
}
