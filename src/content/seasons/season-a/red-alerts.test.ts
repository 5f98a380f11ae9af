import { expect, test } from 'vitest';
import { redAlertFocusOf } from '../../../rules/course/lesson/red-alert-lines.ts';
import { LESSON_IDS, type LessonId } from '../../../rules/model/lesson-ids.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

const alerts = Object.entries(SEASON_A_RED_ALERTS);

test.each(alerts)(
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
    expect(redAlertFocusOf(screen, SEASON_A_RED_ALERTS)).toBe(focus[0]);
  },
);

test('each lesson watches its sounds and drills them in pairs', () => {
  const letters = { FINAL_CONSONANT: 'F', CLUSTER: 'C', VOWEL_LENGTH: 'V' };
  const lines = alerts.map(([id, { focus, examples, pairs }]) => {
    const drilled = pairs.map(pair => letters[pair.focus]).join('');
    return `${id} ${focus.map(code => letters[code]).join('')} ${examples.length} ${drilled}`;
  });
  expect(lines).toEqual([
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
  ]);
  expect(alerts.map(([id]) => id)).toEqual(LESSON_IDS);
});

test('a review repeats pairs of earlier lessons', () => {
  const pairsOf = (id: LessonId) => SEASON_A_RED_ALERTS[id].pairs;
  const repeated = (late: LessonId, early: LessonId) =>
    pairsOf(late).filter(({ left }) => pairsOf(early).some(pair => pair.left === left));
  expect(repeated('L09', 'L01')).toEqual(pairsOf('L01').slice(0, 2));
  expect(repeated('L11', 'L02')).toEqual(pairsOf('L02').slice(0, 1));
  const all = alerts.flatMap(([, alert]) => alert.pairs);
  expect(new Set(all.map(({ left, right }) => `${left}/${right}`)).size).toBe(all.length - 3);
});
