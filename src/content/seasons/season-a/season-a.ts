/*
 * Gathers the twelve lessons of Season A, with its alerts, mission cards and mission sheets, into
 * one pack object. The lessons are also exported on their own, and the pack holds that same array,
 * so both exports show the same lessons.
 */
import type { LessonScript } from '../../../rules/course/lesson/lesson-script.ts';
import type { SeasonPack } from '../../../rules/course/lesson/season-pack.ts';
import { LESSON_01 } from './lesson-01.ts';
import { LESSON_02 } from './lesson-02.ts';
import { LESSON_03 } from './lesson-03.ts';
import { LESSON_04 } from './lesson-04.ts';
import { LESSON_05 } from './lesson-05.ts';
import { LESSON_06 } from './lesson-06.ts';
import { LESSON_07 } from './lesson-07.ts';
import { LESSON_08 } from './lesson-08.ts';
import { LESSON_09 } from './lesson-09.ts';
import { LESSON_10 } from './lesson-10.ts';
import { LESSON_11 } from './lesson-11.ts';
import { LESSON_12 } from './lesson-12.ts';
import { SEASON_A_MISSION_CARDS } from './mission-cards.ts';
import { SEASON_A_MISSION_SHEETS } from './mission-sheets.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/**
 * The order counts: the season's test compares this list with LESSON_THEMES position by position.
 * readonly binds at compile time only, so code that needs another order should sort a copy.
 */
export const SEASON_A_LESSONS: readonly LessonScript[] = [
  LESSON_01,
  LESSON_02,
  LESSON_03,
  LESSON_04,
  LESSON_05,
  LESSON_06,
  LESSON_07,
  LESSON_08,
  LESSON_09,
  LESSON_10,
  LESSON_11,
  LESSON_12,
];

/** "Season A · Market & Home"; it also stands in for every pack that is not written. */
export const SEASON_A_PACK: SeasonPack = {
  pack: 'SEASON_A',
  lessons: SEASON_A_LESSONS,
  red_alerts: SEASON_A_RED_ALERTS,
  mission_cards: SEASON_A_MISSION_CARDS,
  mission_sheets: SEASON_A_MISSION_SHEETS,
};
