import { localDate } from '../../base/dates.ts';
import { CATCH_UP_SEAT } from '../../rules/assessment/sounds/catch-up-groups.ts';
import { isOneAdultDay } from '../../rules/club/sessions/session-adults.ts';
import { currentSession, nextOpenSession } from '../../rules/club/sessions/session-days.ts';
import type { LessonSlots } from '../../rules/course/calendar/lesson-sets.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { seatLabel } from '../../rules/model/seats.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadStaffMode } from '../club/session-plan.ts';
import { loadLevelSlots } from '../course/level-slots.ts';
import { loadClub } from '../load-club.ts';

export interface CatchUpWeek {
  /** The lessons that choose a group's words. */
  slots: LessonSlots;
  /** Who leads a group that no mentor leads. */
  seat: string;
}

/** Reads the sessions once for both: in a large club they take longest. */
export async function loadCatchUpWeek(
  club: Pick<Cohort, 'cohort_id' | 'config'>,
  week: number,
  store: Store = getStore(),
): Promise<CatchUpWeek> {
  const records = loadClub(club.cohort_id, ['classSessions', 'teams'], store);
  const [slots, seat] = await Promise.all([
    loadLevelSlots(club, week, records),
    records
      .then(({ classSessions }) => catchUpSeat(classSessions, store))
      .catch(() => CATCH_UP_SEAT),
  ]);
  return { slots, seat };
}

/** A3, or whoever has the jobs of A3 at the next session. */
async function catchUpSeat(sessions: readonly ClassSession[], store: Store): Promise<string> {
  const today = localDate();
  const next = nextOpenSession(sessions, today) ?? currentSession(sessions, today);
  const plan = next?.club_plan ?? null;
  const staffMode = plan?.staff_mode ?? (await loadStaffMode(next, sessions, store));
  if (staffMode !== '2_ADULTS') return CATCH_UP_SEAT;
  const isAlone = next && isOneAdultDay(plan, staffMode, next, await store.listTeachersForLogin());
  return seatLabel(isAlone ? 'T1' : 'T2');
}
