import { localDate } from '../../../base/dates.ts';
import {
  type AssessedChild,
  loadAssessedChild,
} from '../../../data/assessment/child-assessments.ts';
import { loadClub } from '../../../data/load-club.ts';
import { loadLoginEntries } from '../../../data/this-device.ts';
import { type Adult, adultIn } from '../../../rules/club/sessions/session-adults.ts';
import { todaysSession } from '../../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import { session } from '../../../shell/session/session.ts';

/** Everything that typing in a child's sheet looks at. */
export interface PaperChild extends AssessedChild {
  cohort: Cohort;
  teachers: readonly Adult[];
  sessions: readonly ClassSession[];
}

/** Null when the child or the club is not on this device. */
export async function openPaper(studentId: string): Promise<PaperChild | null> {
  const { cohort } = session;
  if (!cohort) return null;
  const [assessed, teachers, { classSessions: sessions }] = await Promise.all([
    loadAssessedChild(studentId),
    loadLoginEntries(),
    // A session that can't be read must not stop the typing.
    loadClub(cohort.cohort_id, ['classSessions']).catch(() => ({ classSessions: [] })),
  ]);
  if (!assessed) return null;
  return { ...assessed, cohort, teachers, sessions };
}

/** Who sat in a seat on the day of the sheet. Since an earlier day it may have gone to another profile. */
export function adultInSeat({ sessions, teachers }: PaperChild, seat: Seat, date: string) {
  const then = date < localDate() ? teachers.map(adult => ({ ...adult, seat: null })) : teachers;
  const day = todaysSession(sessions, date);
  if (day) return adultIn(day, seat, then);
  const own = teachers.find(adult => adult.seat === seat);
  return own ? { teacher_id: own.teacher_id, name: own.display_name } : null;
}
