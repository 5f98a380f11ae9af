import { describe, expect, test } from 'vitest';
import { redAlertFocusOf } from '../../rules/course/lesson/red-alert-lines.ts';
import { LESSON_IDS } from '../../rules/model/lesson-ids.ts';
import { SEASON_PACKS } from './registry.ts';

describe.each(SEASON_PACKS)('$pack', ({ red_alerts }) => {
  test('the red alerts stand in the order of their lessons', () => {
    expect(Object.keys(red_alerts)).toEqual(LESSON_IDS);
    expect(Object.values(red_alerts).map(({ lesson_id }) => lesson_id)).toEqual(LESSON_IDS);
  });

  test.each(Object.entries(red_alerts))(
    'the red alert of %s fits its places',
    (_, { screen, teacher, accent, focus }) => {
      const isWithin = (text: string, [least, most]: readonly [number, number]) => {
        expect(text.length, text).toBeGreaterThanOrEqual(least);
        expect(text.length, text).toBeLessThanOrEqual(most);
      };
      isWithin(screen, [33, 58]);
      isWithin(teacher, [125, 260]);
      isWithin(accent.let_go, [60, 137]);
      isWithin(accent.watch, [76, 141]);
      expect(redAlertFocusOf(screen, red_alerts)).toBe(focus[0]);
    },
  );
});
