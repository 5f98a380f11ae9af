/*
 * Pins the Season A alert table as one compact row per lesson, then checks which sound pairs
 * return in later lessons.
 */
import { expect, test } from 'vitest';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import { redAlertLine } from '../../../testing/course/season-lessons.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/**
 * Keeps the table's key order, which the ordered rows below depend on.
 */
const alerts = Object.values(SEASON_A_RED_ALERTS);

test('each lesson watches its sounds and drills them in pairs', () => {
  expect(alerts.map(redAlertLine)).toEqual([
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
});

test('a review repeats pairs of earlier lessons', () => {
  const pairsOf = (id: LessonId) => SEASON_A_RED_ALERTS[id].pairs;
  const repeated = (late: LessonId, early: LessonId) =>
    pairsOf(late).filter(({ left }) => pairsOf(early).some(pair => pair.left === left));
  // `repeated` matches on the left word, then `toEqual` compares whole pairs: rain and goat
  // return, coat does not.
  expect(repeated('L09', 'L01')).toEqual(pairsOf('L01').slice(0, 2));
  expect(repeated('L11', 'L02')).toEqual(pairsOf('L02').slice(0, 1));
  const all = alerts.flatMap(alert => alert.pairs);
  // Three repeats in all: rain/ran, goat/got and feet/fit. Another duplicate would shrink the set
  // and fail here.
  expect(new Set(all.map(({ left, right }) => `${left}/${right}`)).size).toBe(all.length - 3);
});
