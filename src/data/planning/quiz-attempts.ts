import { newId } from '../../base/ids.ts';
import type { QuizAttempt } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { lessonSkillsFor } from '../../rules/assessment/sounds/week-skills.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { buildQuizAttempt, type Score } from '../../rules/planning/companion/build-quiz-attempt.ts';
import type { LoginEntry } from '../../store/profiles.ts';
import { getStore, type Store } from '../../store/store.ts';
import { refreshMasteryWatch } from '../assessment/mastery-watch.ts';
import { loadClub } from '../load-club.ts';

export interface CompanionData {
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  readonly sessions: readonly ClassSession[];
  readonly attempts: readonly QuizAttempt[];
  /** The adults with a profile on this device. */
  readonly teachers: readonly LoginEntry[];
}

export async function loadCompanionData(
  clubId: string,
  store: Store = getStore(),
): Promise<CompanionData> {
  const tables = ['students', 'teams', 'classSessions', 'quizAttempts'] as const;
  const [club, teachers] = await Promise.all([
    loadClub(clubId, tables, store),
    store.listTeachersForLogin(),
  ]);
  const { students, teams, classSessions: sessions, quizAttempts: attempts } = club;
  return { students: withGroupsOfToday(students, teams), teams, sessions, attempts, teachers };
}

/** Fails only when the score was not stored. */
export async function saveQuizAttempt(
  club: Cohort,
  score: Score,
  child: Student,
  sessions: readonly ClassSession[],
  store: Store = getStore(),
): Promise<QuizAttempt> {
  const moment = new Date();
  const stamp = {
    attempt_id: newId(moment),
    cohort_id: club.cohort_id,
    now: moment.toISOString(),
    device_id: (await store.getDevice()).device_id,
  };
  const attempt = await store.quizAttempts.put(
    buildQuizAttempt({ ...score, ...stamp }, child, sessions, lessonSkillsFor(club)),
  );
  try {
    await refreshMasteryWatch(club, store);
  } catch (error) {
    // A teacher who reads an error would score the child again. The next score renews the watch.
    console.error('Could not renew the mastery watch', error);
  }
  return attempt;
}

export function deleteQuizAttempt(attemptId: string): Promise<void> {
  return getStore().quizAttempts.delete(attemptId);
}
