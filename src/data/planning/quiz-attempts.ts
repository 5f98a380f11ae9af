/*
 * Gathers what is needed to score children, and stores or takes back their scores. Loading joins
 * the club's tables with device facts and lesson records, and adjusts runs, groups and attempts on
 * the way. Saving takes teams and sessions of that shape from the caller, builds the attempt from
 * them, and stores it before the mastery watch is renewed.
 */
import { newId } from '../../base/ids.ts';
import { type QuizAttempt, withoutRemoved } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { lessonSkillsFor } from '../../rules/assessment/sounds/week-skills.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import { withoutRehearsal } from '../../rules/club/run/rehearsal.ts';
import type { LessonRecord } from '../../rules/lessons/records/lesson-record.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { buildQuizAttempt, type Score } from '../../rules/planning/companion/build-quiz-attempt.ts';
import { skillsTaughtTo } from '../../rules/planning/companion/score-timings.ts';
import { changeRecord } from '../../store/change-record.ts';
import { getStore, type Store } from '../../store/store.ts';
import { refreshMasteryWatch } from '../assessment/mastery-watch.ts';
import { loadClub } from '../load-club.ts';
import { type DeviceFacts, loadDeviceFacts } from '../this-device.ts';

export interface CompanionData extends DeviceFacts {
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  /**
   * A run that was only a rehearsal is taken out, so such a session looks as if it had not begun.
   */
  readonly sessions: readonly ClassSession[];
  readonly attempts: readonly QuizAttempt[];
  readonly lessons: readonly LessonRecord[];
}

export async function loadCompanionData(
  clubId: string,
  store: Store = getStore(),
): Promise<CompanionData> {
  const tables = ['students', 'teams', 'classSessions', 'quizAttempts'] as const;
  // The three loads run side by side, and if one fails the whole load fails. The lesson records
  // are imported only when this is called.
  const [club, device, { LESSON_RECORDS: lessons }] = await Promise.all([
    loadClub(clubId, tables, store),
    loadDeviceFacts(store),
    import('../../content/lessons/lesson-records.ts'),
  ]);
  const { students, teams } = club;
  const sessions = club.classSessions.map(each => withoutRehearsal(each, new Date()));
  const attempts = withoutRemoved(club.quizAttempts);
  // Replaces the stored group of a child by the one its class gives it today.
  const children = withGroupsOfToday(students, teams);
  return { students: children, teams, sessions, attempts, lessons, ...device };
}

/** Fails only when the score was not stored. */
export async function saveQuizAttempt(
  club: Cohort,
  score: Score,
  child: Student,
  records: Pick<CompanionData, 'teams' | 'sessions'>,
  store: Store = getStore(),
): Promise<QuizAttempt> {
  const stamp = {
    attempt_id: newId(),
    cohort_id: club.cohort_id,
    // The latest scores tell what a child knows.
    now: store.nowIso(),
    device_id: (await store.getDevice()).device_id,
  };
  // Goes by the teams and sessions that the caller holds; they are not read from the store again.
  const skillsOf = skillsTaughtTo(
    child,
    { ...records, config: club.config },
    lessonSkillsFor(club),
  );
  // Must come before the watch and outside the `try`, so that a failed put reaches the caller.
  const attempt = await store.quizAttempts.put(
    buildQuizAttempt({ ...score, ...stamp }, child, records.sessions, skillsOf),
  );
  try {
    // Awaited, so the watch is renewed, or its failure logged, before the caller gets the attempt.
    await refreshMasteryWatch(club, store);
  } catch (error) {
    // A teacher who reads an error would score the child again. The next score renews the watch.
    console.error('Could not renew the mastery watch', error);
  }
  return attempt;
}

/** Takes a score back, also from the devices and backups that have it already: its record stays and says so. */
export async function deleteQuizAttempt(attemptId: string, store = getStore()): Promise<void> {
  // Only adds a mark; `loadCompanionData` filters the attempts through `withoutRemoved`.
  await changeRecord(store, 'quizAttempts', attemptId, stored => ({
    ...stored,
    removed_at: store.nowIso(),
  }));
}
