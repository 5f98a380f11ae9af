import { nowIso } from '../../../base/dates.ts';
import {
  type AssessedChild,
  loadAssessedChild,
} from '../../../data/assessment/child-assessments.ts';
import { notingTime } from '../../../data/assessment/reading-time.ts';
import { type SeatTeacher, seatTeachers } from '../../../data/club/club-records.ts';
import { loadClub } from '../../../data/load-club.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import { session } from '../../../shell/session/session.ts';

/** Everything that typing in a child's sheet looks at. */
export interface PaperChild extends AssessedChild {
  cohort: Cohort;
  seats: ReadonlyMap<Seat, SeatTeacher>;
  sessions: readonly ClassSession[];
  /** How far this device's clock is behind the club: as a rule 0, and less for one that is ahead. */
  daysBehind: number;
}

const DAY_MS = 86_400_000;

/** What the clock would say if its date were right. */
export function clubTime({ daysBehind }: PaperChild, time = nowIso()): string {
  return new Date(Date.parse(time) + daysBehind * DAY_MS).toISOString();
}

/** Null when the child or the club is not on this device. */
export async function openPaper(studentId: string): Promise<PaperChild | null> {
  const { cohort } = session;
  if (!cohort) return null;
  const [assessed, seats, { classSessions: sessions }] = await Promise.all([
    loadAssessedChild(studentId),
    seatTeachers(),
    // A session that can't be read must not stop the typing.
    loadClub(cohort.cohort_id, ['classSessions']).catch(() => ({ classSessions: [] })),
  ]);
  if (!assessed) return null;
  const now = await notingTime(assessed.child, null);
  const daysBehind = Math.round((Date.parse(now) - Date.now()) / DAY_MS);
  return { ...assessed, cohort, seats, sessions, daysBehind };
}
