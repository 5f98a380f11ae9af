/*
 * Tries every game a plan can pick for a lesson with both word pools, and checks the board that
 * results. No group may be left without words, and the words must have the form that the game
 * needs.
 */
import { expect, test } from 'vitest';
import { screenOf } from '../../rules/course/lesson/lesson-script.ts';
import { gameIdsOfSeason, gameWithSettings } from '../../rules/course/plan/lessons/applied-game.ts';
import { SEASON_PACKS } from './registry.ts';

test.each(SEASON_PACKS)('$pack: a game that a plan picks fits the words on the board', season => {
  const { lessons } = season;
  for (const lesson of lessons) {
    const context = { lesson_id: lesson.lesson_id, season: lessons };
    for (const game of gameIdsOfSeason(lessons, lesson)) {
      for (const word_pool of ['WEEK', 'WAVE'] as const) {
        const where = `${lesson.lesson_id} ${game} ${word_pool}`;
        const settings = { game, word_pool };
        const played = gameWithSettings(screenOf(lesson, 'P6')!, settings, context).screen;
        const { game_id, tiers } = played.big_screen_ui;
        const board = Object.values(tiers).flat();
        expect(Object.values(tiers), where).not.toContainEqual([]);
        const isOfPairs = game_id === 'JUMP_LEFT_RIGHT';
        // The test works both ways: the jumping game needs pairs such as “rain · ran”, and other
        // games must not get them.
        for (const word of board) expect(/^\w+ · \w+$/.test(word), where).toBe(isOfPairs);
      }
    }
  }
});
