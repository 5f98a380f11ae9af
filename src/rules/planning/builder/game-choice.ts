import { screenOf } from '../../course/lesson/lesson-script.ts';
import { applyBlockType } from '../../course/plan/block-types/block-type-effects.ts';
import type { ClassTimelineRow } from '../../course/plan/classes/timeline-rows.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { gameIdsOfSeason } from '../../course/plan/lessons/applied-game.ts';
import { applyBlockSettings } from '../../course/plan/lessons/applied-lesson.ts';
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

  const playedWith = (game: string | undefined) => {
    const { content, ...typed } = applyBlockType(day.config, block);
    const context = {
      lesson_id: lesson.lesson_id,
      season: season.lessons,
      staff_mode: '3_ADULTS',
    } as const;
    const { game: _game, ...others } = content ?? {};
    const picked = { ...typed, content: { ...others, ...(game && { game }) } };
    const applied = applyBlockSettings(lesson, picked, context, 'P6').lesson;
    return screenOf(applied, 'P6')?.big_screen_ui.game_id ?? null;
  };
  return {
    own: playedWith(undefined),
    // A lesson without made-up words can't play the game that needs them.
    games: games.filter(game => playedWith(game) === game),
    played: playedWith(block.content?.game),
  };
}
