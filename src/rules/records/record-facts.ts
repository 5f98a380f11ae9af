/*
 * Puts together the facts about a child for its record, and the sentence that explains a nudge.
 * Standing, tier and cohort come from the child itself; attendance and the ambassador mark are
 * worked out anew from the sessions passed in, so both depend on that list being complete.
 */
import type { PatternNudge } from '../assessment/notes/nudges.ts';
import { clubDays } from '../club/sessions/club-days.ts';
import { isPresent, presentWeeksOf } from '../model/attendance-weeks.ts';
import type { ClassSession } from '../model/class-session.ts';
import type { EnrollmentStatus } from '../model/club-constants.ts';
import { enrollmentOf, entryCohortOf } from '../model/enrollment.ts';
import type { Student } from '../model/student.ts';
import { type ClubTier, isReadingAmbassador, tierOf } from '../model/tiers.ts';

export const ENROLLMENT_LABELS: Readonly<Record<EnrollmentStatus, string>> = {
  ACTIVE: 'Active',
  PAUSED: 'Paused',
  ALUMNI: 'Alumni',
};

/** Who a child is in the club. */
export interface RecordFacts {
  /** `2026-Q1`; empty when it isn't known. */
  entry_cohort: string;
  status: EnrollmentStatus;
  tier: ClubTier | null;
  sessions_attended: number;
  ambassador: boolean;
}

export function recordFacts(child: Student, sessions: readonly ClassSession[]): RecordFacts {
  return {
    entry_cohort: entryCohortOf(child),
    status: enrollmentOf(child),
    tier: tierOf(child),
    sessions_attended: sessionsAttended(child.student_id, sessions),
    ambassador: isReadingAmbassador(presentWeeksOf(child.student_id, sessions)),
  };
}

export function sessionsAttended(studentId: string, sessions: readonly ClassSession[]): number {
  // Counts the entries that clubDays makes of the sessions, not the sessions as they were handed
  // in.
  return clubDays(sessions).filter(session => isPresent(studentId, session)).length;
}

/** What stands behind a nudge, and what it suggests. */
export function nudgeText({ kind, focus, label, observation_ids }: PatternNudge): string {
  // The count comes from the observation ids, while the span of weeks is fixed text for each kind.
  // `focus` is named for TYPE2 alone.
  const notes =
    kind === 'TYPE2' ? `class notes on “${focus}” in 2 weeks` : 'strong-progress notes in 3 weeks';
  return `${observation_ids.length} ${notes} → ${label}`;
}
