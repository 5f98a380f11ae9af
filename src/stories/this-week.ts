import { useMemo } from 'preact/hooks';
import { localDate } from '../base/dates.ts';
import { calendarLevelSlots, type LevelSlots, loadLevelSlots } from '../data/course/level-slots.ts';
import { clubSkinForWeek } from '../rules/course/calendar/club-cycles.ts';
import { lessonOfTier } from '../rules/course/calendar/lesson-sets.ts';
import type { Cohort } from '../rules/model/club-config.ts';
import { THEME_PACK_IDS, type ThemePackId } from '../rules/model/club-constants.ts';
import { weekNumberOf } from '../rules/model/club-weeks.ts';
import type { Student } from '../rules/model/student.ts';
import { tierOf } from '../rules/model/tiers.ts';
import { type ReaderFilter, readerFilter } from '../rules/stories/readable-after.ts';
import { useRecords } from '../shell/use-records.ts';

export function seasonNow(club: Cohort | null): ThemePackId {
  if (!club) return 'SEASON_A';
  return clubSkinForWeek(club.config, weekNumberOf(localDate(), club.start_date), THEME_PACK_IDS);
}

/** Each track's lesson in the week of `today`: by the calendar, until the session plans are read. */
export function useWeekSlots(club: Cohort, today: string): LevelSlots {
  const week = weekNumberOf(today, club.start_date);
  const read = useRecords(() => loadLevelSlots(club, week, today), [club, today]).value;
  return useMemo(() => read ?? calendarLevelSlots(club.config, week), [read, club, week]);
}

export function readerFilterOf(child: Student, slots: LevelSlots): ReaderFilter {
  const tier = tierOf(child);
  return readerFilter(tier, lessonOfTier(slots.ofChild(child), tier), slots.hadBefore(child));
}
