/*
 * Holds the red alerts of each theme pack to the two tables below. One table fixes what a lesson
 * watches and drills, the other which pairs return in later lessons. The remaining tests keep the
 * alerts in lesson order and their texts within the room they have. A changed alert often needs a
 * change in a table too.
 */
import { describe, expect, test } from 'vitest';
import { redAlertFocusOf } from '../../rules/course/lesson/red-alert-lines.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import { LESSON_IDS } from '../../rules/model/lesson-ids.ts';
import { redAlertLine } from '../../testing/course/season-lessons.ts';
import { SEASON_PACKS } from './registry.ts';

/** What each lesson watches, the number of its examples, and what its pairs drill. */
const WATCHED: Readonly<Record<ThemePackId, readonly string[]>> = {
  SEASON_A: [
    'L01 FCV 3 VVV',
    'L02 FVC 3 VVV',
    'L03 F 3 FFF',
    'L04 VF 2 VVF',
    'L05 FC 3 CCF',
    'L06 FC 3 FFF',
    'L07 F 2 FFF',
    'L08 F 2 FFF',
    'L09 V 2 VVV',
    'L10 VFC 2 VVFV',
    'L11 FCV 2 FVC',
    'L12 F 0 ',
  ],
  SEASON_B: [
    'L01 FCV 3 VVV',
    'L02 FVC 3 VVV',
    'L03 F 3 FFF',
    'L04 VF 3 VVF',
    'L05 FC 3 CCF',
    'L06 FC 3 FFF',
    'L07 FC 2 FFC',
    'L08 F 2 FFF',
    'L09 V 2 VVV',
    'L10 VF 2 VVVF',
    'L11 FCV 2 FCV',
    'L12 F 0 ',
  ],
  SEASON_C: [
    'L01 FCV 3 VVV',
    'L02 FVC 3 VVV',
    'L03 F 3 FFF',
    'L04 VF 3 VVF',
    'L05 FC 3 CCF',
    'L06 FC 3 FFF',
    'L07 F 3 FFF',
    'L08 F 2 FFF',
    'L09 V 2 VVV',
    'L10 VF 2 VVVF',
    'L11 FCV 2 FCV',
    'L12 F 0 ',
  ],
};

/** The pairs that come back for review, with their lessons, and how many words all pairs have. */
const REVIEWED: Readonly<Record<ThemePackId, { pairs: readonly string[]; words: number }>> = {
  SEASON_A: {
    pairs: ['rain/ran V L01 L09', 'goat/got V L01 L09', 'feet/fit V L02 L11'],
    words: 61,
  },
  SEASON_B: { pairs: ['road/rod V L01 L09 L10', 'peep/pip V L02 L10 L11'], words: 58 },
  SEASON_C: {
    pairs: ['soak/sock V L01 L09', 'feet/fit V L02 L10', 'deep/dip V L02 L11'],
    words: 61,
  },
};

describe.each(SEASON_PACKS)('$pack', ({ pack, red_alerts }) => {
  test('each lesson watches its sounds and drills them in pairs', () => {
    // The lines are compared by position, so this relies on the alerts standing in lesson order.
    expect(Object.values(red_alerts).map(redAlertLine)).toEqual(WATCHED[pack]);
  });

  test('a review repeats pairs of earlier lessons', () => {
    const lessonsOf = new Map<string, string[]>();
    const words = new Set<string>();
    for (const { lesson_id, pairs } of Object.values(red_alerts)) {
      for (const { left, right, focus } of pairs) {
        // The first letter of the focus is part of the key, so “rain/ran” drilled for vowel length
        // becomes “rain/ran V”.
        const pair = `${left}/${right} ${focus[0]}`;
        // A pair gathers the lessons it appears in. With L01 and L09 it ends up as “rain/ran V L01
        // L09”, the form used in the table. The map keeps the order of first appearance, and the
        // table must follow it.
        lessonsOf.set(pair, [...(lessonsOf.get(pair) ?? []), lesson_id]);
        words.add(left).add(right);
      }
    }
    const repeated = [...lessonsOf].filter(([, ids]) => ids.length > 1);
    expect(repeated.map(([pair, ids]) => [pair, ...ids].join(' '))).toEqual(REVIEWED[pack].pairs);
    // The set counts a word once, however many pairs or lessons have it.
    expect(words.size).toBe(REVIEWED[pack].words);
  });

  test('the red alerts stand in the order of their lessons', () => {
    // The keys are compared as well as the ids inside, so an alert filed under the wrong lesson is
    // found.
    expect(Object.keys(red_alerts)).toEqual(LESSON_IDS);
    expect(Object.values(red_alerts).map(({ lesson_id }) => lesson_id)).toEqual(LESSON_IDS);
  });

  test.each(Object.entries(red_alerts))(
    'the red alert of %s fits its places',
    (_, { screen, teacher, accent, focus }) => {
      // Both ends of the range are allowed. The lower end catches a text that is too thin for its
      // place.
      const isWithin = (text: string, [least, most]: readonly [number, number]) => {
        expect(text.length, text).toBeGreaterThanOrEqual(least);
        expect(text.length, text).toBeLessThanOrEqual(most);
      };
      isWithin(screen, [33, 58]);
      isWithin(teacher, [125, 260]);
      isWithin(accent.let_go, [60, 137]);
      isWithin(accent.watch, [76, 141]);
      // Looking up the text on the screen must lead back to the first focus of its own alert.
      expect(redAlertFocusOf(screen, red_alerts)).toBe(focus[0]);
    },
  );
});
