import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import {
  CATCH_UP_SEAT,
  type LessonsByTrack,
} from '../../rules/assessment/sounds/catch-up-groups.ts';
import { lessonsHad } from '../../rules/club/classes/lessons-had.ts';
import type { ClubChildren } from '../../rules/club/classes/taught-levels.ts';
import { seatInUse, staffModeOf } from '../../rules/club/sessions/session-adults.ts';
import { currentSession, nextOpenSession } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { seatLabel } from '../../rules/model/seats.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadStaffMode } from '../club/staff-mode.ts';
import { loadClasses, loadClub } from '../load-club.ts';

export interface CatchUpWeek {
  /** The last lesson that each track has had: no group practises what is still to come. */
  lessons: LessonsByTrack;
  /** Who leads a group that no mentor leads. */
  seat: string;
  /** Why the sessions can't be read: no lesson counts as taught then. */
  sessionsFailure: string | null;
}

/** Never fails: neither the table of sounds nor a group's card needs a session. `known` are children being read. */
export async function loadCatchUpWeek(
  club: Pick<Cohort, 'cohort_id' | 'config' | 'start_date'>,
  known?: Promise<ClubChildren>,
  store: Store = getStore(),
): Promise<CatchUpWeek> {
  const today = localDate();
  try {
    const [{ classSessions: sessions }, { students, teams }] = await Promise.all([
      loadClub(club.cohort_id, ['classSessions'], store),
      known ?? loadClasses(club.cohort_id, store),
    ]);
    return {
      lessons: lessonsHad(club, { sessions, students, teams }, today),
      seat: await catchUpSeat(sessions, store).catch(() => CATCH_UP_SEAT),
      sessionsFailure: null,
    };
  } catch (error) {
    return {
      lessons: lessonsHad(club, { sessions: [], students: [], teams: [] }, today),
      seat: CATCH_UP_SEAT,
      sessionsFailure: messageOf(error),
    };
  }
}

/** A3, or A2 at a next session with two adults. */
async function catchUpSeat(sessions: readonly ClassSession[], store: Store): Promise<string> {
  const today = localDate();
  const session = nextOpenSession(sessions, today) ?? currentSession(sessions, today);
  const usual = await loadStaffMode(sessions, store);
  return seatLabel(seatInUse('T3', session ? staffModeOf(session, usual) : usual));
}
