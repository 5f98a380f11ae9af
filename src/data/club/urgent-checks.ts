import { localDate } from '../../base/dates.ts';
import { askedChecks } from '../../rules/club/assess-board/asked-checks.ts';
import { type UrgentChecks, urgentChecks } from '../../rules/club/assess-board/urgent-checks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

interface KnownClub {
  students: readonly Student[];
  sessions: readonly ClassSession[];
}

/** Whose check can't wait at a session. Goes through all results of the club. */
export async function loadUrgentChecks(
  session: ClassSession,
  known: KnownClub,
): Promise<UrgentChecks> {
  const tables = ['assessments', 'diagnostics', 'liveObservations'] as const;
  const [cohort, { liveObservations, ...results }] = await Promise.all([
    getStore().cohorts.get(session.cohort_id),
    loadClub(session.cohort_id, tables),
  ]);
  if (!cohort) return new Map();
  const { config } = cohort;
  const club = { cohort, config, students: known.students, sessions: known.sessions, ...results };
  const asked = askedChecks({ ...club, observations: liveObservations }, localDate());
  return urgentChecks(session, { ...club, askedChecks: asked });
}
