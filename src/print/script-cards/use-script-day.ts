/*
 * Finds the day that script cards are printed for. It reads the club's records, the staff mode and
 * the next-step plans once for each cohort, then lets scriptDayOf pick the day by the address. A
 * change of session or week in the address therefore picks again without a new read.
 */
import { useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../../content/seasons/sample-lesson.ts';
import { loadNextStepPlans } from '../../data/assessment/skill-records.ts';
import { loadStaffMode } from '../../data/club/staff-mode.ts';
import { loadClub } from '../../data/load-club.ts';
import { parseWeek, printWeekOn } from '../../rules/print/print-week.ts';
import { scriptDayOf } from '../../rules/print/script-day.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { getStore } from '../../store/store.ts';

/** The day that the cards are for, by the session or the week in the address. */
export function useScriptDay() {
  const { cohort } = session;
  const sessionId = router.query.get('session');
  const askedWeek = parseWeek(router.query.get('week'));
  const { value: records, failure } = useRecords(async () => {
    // Null ends the reading with nothing found, whereas undefined means that the reading is still
    // going on.
    if (!cohort) return null;
    const club = await loadClub(cohort.cohort_id, ['classSessions', 'teams', 'students']);
    // The staff mode is worked out from the class sessions, so the club has to be loaded first.
    // These two don't need each other and run side by side.
    const [staffMode, plans] = await Promise.all([
      loadStaffMode(club.classSessions),
      loadNextStepPlans(cohort.cohort_id, getStore()),
    ]);
    return { ...club, staffMode, plans };
  }, [cohort]);
  const day = useMemo(() => {
    if (!cohort || !records) return null;
    const asked = { session: sessionId, week: askedWeek };
    return scriptDayOf(cohort, records, asked, localDate(), seasonRegistry, SAMPLE_LESSON);
  }, [cohort, records, sessionId, askedWeek]);

  // A week in the address wins even over the week of the day found; today's week is the last
  // resort.
  return {
    day,
    week: askedWeek ?? day?.week ?? printWeekOn(localDate(), cohort),
    /** Until then nobody can say which lesson the cards are for. */
    isReading: records === undefined && !failure,
    failure,
  };
}
