/*
 * Gathers the lessons, red alerts, mission cards and mission sheets of Season C into two halves
 * and joins them into one pack. Each half is exported on its own as well as through the pack.
 */
import { type PackHalf, packOfHalves } from '../pack-halves.ts';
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
import { FIRST_HALF_CARDS, SECOND_HALF_CARDS } from './mission-cards.ts';
import { SEASON_C_MISSION_SHEETS } from './mission-sheets.ts';
import { FIRST_HALF_RED_ALERTS, SECOND_HALF_RED_ALERTS } from './red-alerts.ts';

/**
 * Lessons stand in teaching order, and the season's tests take the entry before a lesson as the
 * one taught before it. The red alerts have to cover the same six lessons.
 */
export const SEASON_C_FIRST_HALF: PackHalf = {
  lessons: [LESSON_01, LESSON_02, LESSON_03, LESSON_04, LESSON_05, LESSON_06],
  red_alerts: FIRST_HALF_RED_ALERTS,
  mission_cards: FIRST_HALF_CARDS,
  mission_sheets: SEASON_C_MISSION_SHEETS,
};

/**
 * The list of sheets is empty because the first half already carries the season's whole set.
 */
export const SEASON_C_SECOND_HALF: PackHalf = {
  lessons: [LESSON_07, LESSON_08, LESSON_09, LESSON_10, LESSON_11, LESSON_12],
  red_alerts: SECOND_HALF_RED_ALERTS,
  mission_cards: SECOND_HALF_CARDS,
  mission_sheets: [],
};

/** "Season C · Festival & Harvest" */
export const SEASON_C_PACK = packOfHalves('SEASON_C', SEASON_C_FIRST_HALF, SEASON_C_SECOND_HALF);
