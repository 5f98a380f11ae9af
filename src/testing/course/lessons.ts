/*
 * Builds lessons and whole season packs for tests by copying one sample lesson and laying new
 * fields over it. The copies are shallow, so parts that are not replaced stay shared with the
 * sample and must not be changed in place.
 */
import { SAMPLE_LESSON } from '../../content/seasons/sample-lesson.ts';
import type { SoundTrack } from '../../rules/course/board/sound-cards.ts';
import type { GroupWidget, LessonScript } from '../../rules/course/lesson/lesson-script.ts';
import type { SeasonPack } from '../../rules/course/lesson/season-pack.ts';
import { LESSON_IDS } from '../../rules/model/lesson-ids.ts';

export function aLesson(fields: Partial<LessonScript> = {}): LessonScript {
  return { ...SAMPLE_LESSON, ...fields };
}

/** The lesson with other tools at the big screen for one Fundamental class. */
export function withStation(
  lesson: LessonScript,
  track: SoundTrack,
  widgets: readonly GroupWidget[],
): LessonScript {
  return {
    ...lesson,
    screens: lesson.screens.map(screen => {
      if (screen.layout_mode !== 'SPLIT_STATION') return screen;
      const { left, right } = screen.big_screen_ui;
      // Only the left half of a split screen is compared with the track. When none matches, the
      // lesson comes back with its screens unchanged and no error.
      if (left.track !== track) return screen;
      return { ...screen, big_screen_ui: { left: { ...left, widgets }, right } };
    }),
  };
}

/** A complete pack whose twelve lessons are the sample lesson. */
export function aSeasonPack(
  pack: SeasonPack['pack'],
  red_alerts: SeasonPack['red_alerts'],
): SeasonPack {
  return {
    pack,
    lessons: LESSON_IDS.map(lesson_id => aLesson({ lesson_id })),
    red_alerts,
    mission_cards: [],
    mission_sheets: [],
  };
}
