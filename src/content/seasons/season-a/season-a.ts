import { LESSON_IDS } from '../../../course/calendar/lesson-ids.ts';
import type { LessonScript } from '../../../course/lesson/lesson-script.ts';
import type { SeasonPack } from '../../../course/lesson/season-pack.ts';
import { SAMPLE_LESSON } from '../../sample-lesson.ts';
import { LESSON_01 } from './lesson-01.ts';
import { LESSON_02 } from './lesson-02.ts';
import { LESSON_03 } from './lesson-03.ts';
import { LESSON_04 } from './lesson-04.ts';
import { LESSON_05 } from './lesson-05.ts';
import { LESSON_06 } from './lesson-06.ts';
import { LESSON_07 } from './lesson-07.ts';
import { LESSON_08 } from './lesson-08.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

const WRITTEN: readonly LessonScript[] = [
  LESSON_01,
  LESSON_02,
  LESSON_03,
  LESSON_04,
  LESSON_05,
  LESSON_06,
  LESSON_07,
  LESSON_08,
];

export const SEASON_A_LESSONS: readonly LessonScript[] = LESSON_IDS.map(
  lesson_id =>
    WRITTEN.find(lesson => lesson.lesson_id === lesson_id) ?? { ...SAMPLE_LESSON, lesson_id },
);

export const SEASON_A_PACK: SeasonPack = {
  pack: 'SEASON_A',
  lessons: SEASON_A_LESSONS,
  red_alerts: SEASON_A_RED_ALERTS,
  mission_cards: [],
  mission_sheets: [],
};
export const SHOW_DAY_BANNERS: readonly string[] = [];
export const SEASON_A_L11_STORY: readonly string[] = [];
