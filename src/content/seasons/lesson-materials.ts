/*
 * Looks up what one class needs for one lesson: its lesson sheet and its mission cards, both by
 * way of the season registry.
 */
import type { MissionCard } from '../../rules/course/cards/mission-cards.ts';
import { classLessonSheet, type LessonSheet } from '../../rules/course/lesson/lesson-sheets.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { type ClubTier, lessonTrackOfTier } from '../../rules/model/tiers.ts';
import { seasonRegistry } from './registry.ts';

/** The sheet of a class; Season A's lesson when the pack is not written. */
export function tierLessonMaterials(
  pack: ThemePackId,
  level: ClubTier,
  lesson: LessonId,
): LessonSheet {
  const season = seasonRegistry.seasonOf(pack);
  const script = season.lessons.find(({ lesson_id }) => lesson_id === lesson);
  if (!script) throw new Error(`${season.pack} has no lesson ${lesson}`);
  // Takes `season.pack`, not `pack`, so the sheet names the season it really came from.
  return classLessonSheet(season.pack, script, level);
}

export function missionCardsOf(
  pack: ThemePackId,
  level: ClubTier,
  lesson: LessonId,
): MissionCard[] {
  // Cards are filed by track, so the tier is translated first. No match gives an empty list.
  const track = lessonTrackOfTier(level);
  return seasonRegistry
    .packMissionCards(pack)
    .filter(card => card.track === track && card.lesson === lesson);
}
