import { screenOf } from '../../course/lesson/lesson-script.ts';
import { normaliseBlockContent } from '../../course/plan/block-types/block-settings.ts';
import { applyBlockType } from '../../course/plan/block-types/block-type-effects.ts';
import type { ClassTimelineRow } from '../../course/plan/classes/timeline-rows.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { gameIdsOfSeason, gameWithSettings } from '../../course/plan/lessons/applied-game.ts';
import { rowLessons } from './class-row.ts';
import type { PlanDay } from './plan-day.ts';

/** The games that a class game block can play, and the one that the big screen will show. */
export interface GameChoice {
  /** The lesson's own; null for a template. */
  readonly own: string | null;
  readonly games: readonly string[];
  readonly played: string | null;
}

export function gameChoice(day: PlanDay, block: PlanBlock, row: ClassTimelineRow): GameChoice {
  const lesson = rowLessons(day, block, row).WHOLE;
  const season = (lesson && day.seasonOfLesson(lesson)) ?? day.season;
  const games = gameIdsOfSeason(season.lessons, lesson ?? { screens: [] });
  if (!lesson) return { own: null, games, played: block.content?.game ?? null };

  const screen = screenOf(lesson, 'P6');
  const context = { lesson_id: lesson.lesson_id, season: season.lessons };
  const { game: _game, ...others } = applyBlockType(day.config, block).content ?? {};
  const playedWith = (game: string | undefined) => {
    if (!screen) return null;
    const settings = normaliseBlockContent('learning_game', { ...others, ...(game && { game }) });
    return gameWithSettings(screen, settings ?? {}, context).screen.big_screen_ui.game_id;
  };
  return {
    own: playedWith(undefined),
    // A lesson without made-up words can't play the game that needs them.
    games: games.filter(game => playedWith(game) === game),
    played: playedWith(block.content?.game),
  };
}
