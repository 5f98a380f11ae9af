import { signal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { localDate } from '../base/dates.ts';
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

export function seasonNow(club: Cohort | null): ThemePackId {
  if (!club) return 'SEASON_A';
  return clubSkinForWeek(club.config, weekNumberOf(localDate(), club.start_date), THEME_PACK_IDS);
}

/** Each track's lesson in the week of `today`: by the calendar, until the session plans are read. */
export function useWeekSlots(club: Cohort, today: string): LessonSlots {
  const week = weekNumberOf(today, club.start_date);
  const slots = useMemo(() => signal(trackSlots(club.config, week)), [club, week]);
  useEffect(() => {
    // Loaded late: this module brings all lesson texts, which these pages must not wait for.
    import('../data/course/level-slots.ts')
      .then(async ({ loadLevelSlots }) => {
        slots.value = await loadLevelSlots(club, week);
      })
      .catch(error => console.error('Could not read this week’s lessons', error));
  }, [slots]);
  return slots.value;
}

export function readerFilterOf(child: TierFields, slots: LessonSlots): ReaderFilter {
  const tier = tierOf(child);
  return readerFilter(tier, lessonOfTier(slots, tier));
}
