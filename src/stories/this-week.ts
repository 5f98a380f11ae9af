/*
 * Works out what holds for a club in the present week: its season, the lesson of each track and,
 * from that, the filter for a child as reader. Dates are first turned into a week number counted
 * from the club's start date.
 */
import { useMemo } from 'preact/hooks';
import { localDate } from '../base/dates.ts';
import { loadLevelSlots } from '../data/course/level-slots.ts';
import { clubSkinForWeek } from '../rules/course/calendar/club-cycles.ts';
import {
  type LessonSlots,
  lessonOfTier,
  trackSlots,
} from '../rules/course/calendar/lesson-sets.ts';
import type { Cohort } from '../rules/model/club-config.ts';
import { THEME_PACK_IDS, type ThemePackId } from '../rules/model/club-constants.ts';
import { weekNumberOf } from '../rules/model/club-weeks.ts';
import { type TierFields, tierOf } from '../rules/model/tiers.ts';
import { type ReaderFilter, readerFilter } from '../rules/stories/readable-after.ts';
import { useRecords } from '../shell/use-records.ts';

export function seasonNow(club: Cohort | null): ThemePackId {
  // Callers that have no club yet still get a season to draw with.
  if (!club) return 'SEASON_A';
  return clubSkinForWeek(club.config, weekNumberOf(localDate(), club.start_date), THEME_PACK_IDS);
}

/** Each track's lesson in the week of `today`: by the calendar, until the session plans are read. */
export function useWeekSlots(club: Cohort, today: string): LessonSlots {
  const week = weekNumberOf(today, club.start_date);
  // Has no value until the read is done; the next line then falls back to the slots reckoned from
  // the config.
  const read = useRecords(() => loadLevelSlots(club, week), [club, week]).value;
  // Keeps the same object while its inputs stay the same.
  return useMemo(() => read ?? trackSlots(club.config, week), [read, club, week]);
}

/**
 * There may be no lesson for the tier; that goes on to readerFilter as it is, and the kind of
 * filter it returns tells the page which note to show.
 */
export function readerFilterOf(child: TierFields, slots: LessonSlots): ReaderFilter {
  const tier = tierOf(child);
  return readerFilter(tier, lessonOfTier(slots, tier));
}
