import {
  type ClubGameKind,
  GAME_KIND_NAMES,
  gameKindOf,
} from '../../course/games/club-game/club-game-board.ts';
import { type GameTier, type LessonScript, screenOf } from '../../course/lesson/lesson-script.ts';
import type { SeasonPack } from '../../course/lesson/season-pack.ts';
import type { LessonId } from '../../model/lesson-ids.ts';

export interface SeasonGame {
  readonly lesson_id: LessonId;
  readonly game_id: string;
  /** The name of its kind, not the club's name for the game. */
  readonly name: string;
  readonly kind: ClubGameKind;
  readonly words: Readonly<Record<GameTier, readonly string[]>>;
  /** The made-up words among them. */
  readonly alien: readonly string[];
}

export function seasonGames({ lessons }: Pick<SeasonPack, 'lessons'>): SeasonGame[] {
  return lessons.flatMap(lesson => gameOfLesson(lesson) ?? []);
}

export function gameOfLesson(lesson: LessonScript): SeasonGame | null {
  const game = screenOf(lesson, 'P6')?.big_screen_ui;
  if (game?.part !== 'GAME') return null;
  const { game_id, tiers, alien_words = [] } = game;
  const kind = gameKindOf(game_id);
  return {
    lesson_id: lesson.lesson_id,
    game_id,
    name: GAME_KIND_NAMES[kind],
    kind,
    words: { B1: tiers.B1, B2: tiers.B2, INT_ADV: tiers.INT_ADV },
    alien: alien_words,
  };
}

/** A tier's words as adults read them: the made-up ones say so. */
export function gameWordTexts({ words, alien }: SeasonGame, tier: GameTier): string[] {
  return words[tier].map(word => (alien.includes(word) ? `${word} (alien)` : word));
}
