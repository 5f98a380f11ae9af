import { localDate, nowIso } from '../../base/dates.ts';
import { masteryWatchPuts } from '../../rules/assessment/sounds/mastery-watch.ts';
import type { QuizAttempt } from '../../rules/assessment/sounds/quiz-attempt.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import { withTimings } from '../../rules/planning/companion/score-timings.ts';
import type { StateOfClub } from '../../rules/sync/bundle/build-bundles.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

/**
 * Puts children on the mastery watch after new scores of theirs; gives the ids of those it changed. The teacher waits for
 * it, so the rest of the club is left alone.
 */
export async function refreshMasteryWatch(
  club: Cohort,
  scoredIds: readonly string[],
  store: Store = getStore(),
  today = localDate(),
  at = nowIso(),
): Promise<string[]> {
  const tables = ['students', 'quizAttempts'] as const;
  const known = await loadClub(club.cohort_id, tables, store);
  const isScored = ({ student_id }: { student_id: string }) => scoredIds.includes(student_id);
  const students = known.students.filter(isScored);
  const telling = tellingScores(club, students, known.quizAttempts.filter(isScored), today);
  if (telling.length === 0) return [];
  const others = ['classSessions', 'teams'] as const;
  const { classSessions: sessions, ...rest } = await loadClub(club.cohort_id, others, store);
  const attempts = withTimings(telling, { config: club.config, students, sessions, ...rest });
  const judge = (children: readonly Student[]) =>
    masteryWatchPuts(club, children, attempts, today, at);
  const candidates = judge(students);
  if (candidates.length === 0) return [];
  // While the scores were loading, another window may have moved a child or deleted it.
  return store.inTurn(async () => {
    const stored = await Promise.all(candidates.map(child => store.students.get(child.student_id)));
    const current = stored.filter(child => child !== undefined);
    const changed = await store.students.putMany(judge(current), {
      keepStamp: true,
      derived: true,
    });
    return changed.map(child => child.student_id);
  });
}

/** The children whom the watch changes in a club that was merged, as they are to be stored. */
export function childrenToWatch(
  { cohort, students, quiz_attempts, class_sessions: sessions, teams }: StateOfClub,
  at: string,
): Student[] {
  const today = localDate(new Date(at));
  const telling = tellingScores(cohort, students, quiz_attempts, today);
  if (telling.length === 0) return [];
  const records = { config: cohort.config, students, sessions, teams };
  return masteryWatchPuts(cohort, students, withTimings(telling, records), today, at);
}

/**
 * The scores of those who would come on the watch if each had been given long after its lesson. Few do, and only for them
 * it matters what was taught when.
 */
function tellingScores(
  club: Cohort,
  students: readonly Student[],
  attempts: readonly QuizAttempt[],
  today: string,
): QuizAttempt[] {
  const atBest = attempts.map(score => ({ ...score, quiz_context: 'REVIEW_14D_PLUS' as const }));
  const able = masteryWatchPuts(club, students, atBest, today, '');
  const ids = new Set(able.map(child => child.student_id));
  return attempts.filter(({ student_id }) => ids.has(student_id));
}
