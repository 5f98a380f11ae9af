/*
 * Checks how rowContent writes the words of a learning game for an INT class, with the block
 * shared by the whole club.
 */
import { expect, test } from 'vitest';
import { SEASON_A_PACK } from '../../../../content/seasons/season-a/season-a.ts';
import { aBlock } from '../../../../testing/course/plans.ts';
import { everySlot } from '../lessons/lessons-by-slot.ts';
import { rowContent } from './row-content.ts';

test('the words of a game stand with commas, whole sentences without', () => {
  const inLesson = (lesson: string) => {
    const script = SEASON_A_PACK.lessons.find(({ lesson_id }) => lesson_id === lesson)!;
    const game = aBlock('learning_game');
    return rowContent(game, null, 'INT', everySlot(script), true, '3_ADULTS').what;
  };
  // Single words keep the commas that join them; in L09 each full stop swallows the comma after
  // it.
  expect(inLesson('L11')).toBe('bright, smile, crown, strile, blawm, drayb');
  expect(inLesson('L09')).toMatch(/^The pot is full and hot\. His hand slips, and all /);
});
