import { currentWave } from '../../assessment/big/assessment-windows.ts';
import { waveStatusLists } from '../../assessment/big/round-status.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig, Cohort } from '../../model/club-config.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import { nextOpenSession } from '../sessions/session-days.ts';

interface ClubInRound {
  readonly config: ClubConfig;
  readonly students: readonly Student[];
  readonly assessments: readonly Assessment[];
}

/**
 * Who is not placed again before the week's round is over, whoever asks for it: they have had their big assessment, and
 * the time is for those who still wait for theirs.
 */
function placementsOnHold(
  { config, students, assessments }: ClubInRound,
  week: number,
): ReadonlySet<string> {
  const round = currentWave(config, week);
  if (!round) return new Set();
  const { done, skipped } = waveStatusLists(round, config, students, assessments, week);
  return new Set([...done, ...skipped].map(child => child.student_id));
}

/** Whose placement has to wait at the next session. */
export function placementsOnHoldNext(
  club: Omit<ClubInRound, 'config'> & {
    readonly cohort: Pick<Cohort, 'config' | 'start_date'> | undefined;
    readonly sessions: readonly ClassSession[];
  },
  today: string,
): ReadonlySet<string> {
  const { cohort, sessions } = club;
  if (!cohort) return new Set();
  const next = nextOpenSession(sessions, today);
  const week = next?.week_number ?? weekNumberOf(today, cohort.start_date);
  return placementsOnHold({ ...club, config: cohort.config }, week);
}
