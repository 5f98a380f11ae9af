/*
 * Takes the last lesson and the L12 red alert of each season pack, puts them through the rewriting
 * for a show among the children alone, and checks that no text an adult or child would follow
 * still speaks of families.
 */
import { expect, test } from 'vitest';
import { SEASON_PACKS } from '../../../content/seasons/registry.ts';
import { screenOf } from '../../course/lesson/lesson-script.ts';
import { alertAmongChildren, showAmongChildren } from './show-families.ts';

test('a class that has its show by itself stands before no families', () => {
  const texts = SEASON_PACKS.flatMap(({ lessons, red_alerts }) => {
    const lesson = showAmongChildren(lessons.at(-1)!);
    const { teacher, accent } = alertAmongChildren(red_alerts.L12!);
    const ofRounds = (['P3', 'P4'] as const).flatMap(id => {
      const { teacher_actions, teacher_cues, big_screen_ui } = screenOf(lesson, id)!;
      const { INT, ADV } = big_screen_ui.right;
      // The class that waits for its turn has another task then, and so has its adult, A2.
      const { A1, A3 } = teacher_actions;
      return [A1, A3, teacher_cues!.A1, teacher_cues!.A3, INT.instruction, ADV.instruction];
    });
    return [teacher, accent.let_go, ...ofRounds];
  });
  // Comparing the filtered list with an empty one prints the offending texts when the test fails.
  expect(texts.filter(text => /famil/i.test(text))).toEqual([]);
  // The texts of all packs are pooled, so one pack with this sentence is enough.
  expect(texts).toContain(
    'Present the Advanced pairs for one minute of reading each; halfway through, let the Intermediate children read their writing to each other. After each piece of writing somebody may ask one question. Thank every reader with the same words.',
  );
});
