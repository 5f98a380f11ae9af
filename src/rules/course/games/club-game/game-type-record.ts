import type { ClubGameKind } from './club-game-board.ts';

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

export interface GameType {
  readonly id: GameTypeId;
  readonly name: string;
  /** Follows from the game's id; the club can't change it. */
  readonly board: ClubGameKind;
  /** For the adults; never on the big screen. */
  readonly rules: string;
  /** The class can earn stars during the game. */
  readonly stars: boolean;
  /** Cards in one game; null for as many as the lesson has words. */
  readonly rounds: number | null;
  /** When the club changed it. */
  readonly updated_at?: string;
}

/**
 * The club setting `club_game_types`: only the games that differ from their defaults. Nothing checks
 * it on its way in from another device, so read it through `resolveGameType`.
 */
export interface GameTypesConfig {
  readonly games: Readonly<Partial<Record<GameTypeId, GameType>>>;
}
