/*
 * Answers, for one session, whether a skill check is due and whether a placement is asked. The
 * caller hands in the students and sessions it already holds. The other tables are read only when
 * the session is the next open one, and the asked checks are then worked out from both.
 */
import { localDate } from '../../base/dates.ts';
import { askedChecks } from '../../rules/club/assess-board/asked-checks.ts';
import {
  type CheckedClub,
  isPlacementAsked,
  isSkillCheckDue,
} from '../../rules/club/assess-board/urgent-checks.ts';
import { nextOpenSession } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

interface KnownClub {
  students: readonly Student[];
  sessions: readonly ClassSession[];
}

/**
 * Whether a session needs papers for checks that its plan doesn't tell of: only the next one, as those for later ones
 * aren't known yet.
 */
export async function loadChecksToPrint(sessionId: string, known: KnownClub) {
  const next = nextOpenSession(known.sessions, localDate());
  const isNext = next?.class_session_id === sessionId;
  // Any other session skips the read, and the null makes both answers false.
  const club = isNext ? await loadCheckedClub(next.cohort_id, known) : null;
  return {
    isSkillDue: club !== null && isSkillCheckDue(next!, club),
    isPlacementAsked: club !== null && isPlacementAsked(next!, club),
  };
}

async function loadCheckedClub(clubId: string, known: KnownClub): Promise<CheckedClub | null> {
  const tables = ['assessments', 'diagnostics', 'liveObservations'] as const;
  // The observations are split off because askedChecks needs them, while the club given back
  // leaves them out.
  const [cohort, { liveObservations: observations, ...results }] = await Promise.all([
    getStore().cohorts.get(clubId),
    loadClub(clubId, tables),
  ]);
  // Without the cohort there is no config to judge by.
  if (!cohort) return null;
  const { config } = cohort;
  const club = { cohort, config, students: known.students, sessions: known.sessions, ...results };
  const asked = askedChecks({ ...club, observations }, localDate());
  return { ...club, askedChecks: asked };
}
