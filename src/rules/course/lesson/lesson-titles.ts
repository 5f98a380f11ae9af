import { THEME_PACK_IDS, type ThemePackId } from '../../model/club-constants.ts';
import { LESSON_IDS, type LessonId } from '../../model/lesson-ids.ts';
import { clubSkinForWeek } from '../calendar/club-cycles.ts';
import type { CalendarConfig } from '../calendar/lesson-slots.ts';
import { LESSON_THEMES } from '../calendar/lesson-themes.ts';

/** Known apart from the lessons, so that a list of titles needs no lesson pack. */
export const LESSON_THEME_TITLES: Readonly<
  Record<ThemePackId, Readonly<Record<LessonId, string>>>
> = {
  SEASON_A: titles(LESSON_THEMES.map(({ theme }) => theme.en)),
  SEASON_B: titles([
    'First Drops of Rain',
    'Green Reeds by the Stream',
    'The Singing Stream',
    'The Wood Bridge',
    'Mud on the Farm Path',
    'Fishing in the Brook',
    'Rain on the Yam Farm',
    'By the Great River',
    'After the Storm',
    'Riverbank Boat Race',
    'River & Rain Storytellers',
    'River Show and Share Day',
  ]),
  SEASON_C: titles([
    'Harvest Drums Call!',
    'Sweet Corn & Roasting Pans',
    'Sacks of New Yams',
    'The Festival Feast',
    'Nuts, Cups & Hot Pots',
    'Bright Cloth & Beads',
    'Oil Lamps & Joyful Voices',
    'Stars Over the Harvest Square',
    'Grandma’s Harvest Stew',
    'The Igwe’s New Yam Festival',
    'Harvest Storytellers’ Week',
    'Harvest Show and Share Day',
  ]),
};

/** Every pack has its titles, whether its lessons are written yet or not. */
export const THEMED_PACKS: readonly ThemePackId[] = THEME_PACK_IDS;

/** The titles of the pack that the calendar gives a week. */
export function themeTitlesForWeek(
  config: CalendarConfig,
  week: number,
): (lesson: LessonId) => string {
  const pack = LESSON_THEME_TITLES[clubSkinForWeek(config, week, THEMED_PACKS)];
  return lesson => pack[lesson];
}

function titles(inOrder: readonly string[]): Readonly<Record<LessonId, string>> {
  return Object.fromEntries(LESSON_IDS.map((id, i) => [id, inOrder[i] ?? ''])) as Record<
    LessonId,
    string
  >;
}
