import { localDate, nowIso } from '../../base/dates.ts';
import {
  type GroupOfChild,
  masteryWatchPuts,
} from '../../rules/assessment/sounds/mastery-watch.ts';
import type { QuizAttempt } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { JOLLY_GROUPS } from '../../rules/course/words/phonemes.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import {
  daysOfChildren,
  type ScoredClub,
  timedByDays,
} from '../../rules/planning/companion/score-timings.ts';
import { taughtGroups } from '../../rules/planning/companion/taught-groups.ts';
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
  const judge = judgeBy(club, { students, sessions, ...rest }, telling, today, at);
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
  return judgeBy(cohort, { students, sessions, teams }, telling, today, at)(students);
}

/** Gives those of the children whom the watch changes. */
function judgeBy(
  club: Cohort,
  records: Omit<ScoredClub, 'config'>,
  scores: readonly QuizAttempt[],
  today: string,
  at: string,
): (students: readonly Student[]) => Student[] {
  const scored = new Set(scores.map(({ student_id }) => student_id));
  const students = records.students.filter(({ student_id }) => scored.has(student_id));
  const own = { ...records, students, config: club.config };
  const daysOf = daysOfChildren(own);
  const attempts = timedByDays(scores, daysOf);
  const groupOf = taughtGroups(club, own, daysOf, today);
  return children => masteryWatchPuts(club, children, attempts, today, at, groupOf);
}

/**
 * The scores of those who would come on the watch if each had been given long after its lesson, whatever group their
 * class has finished. Few do, and only for them it matters what was taught when.
 */
function tellingScores(
  club: Cohort,
  students: readonly Student[],
  attempts: readonly QuizAttempt[],
  today: string,
): QuizAttempt[] {
  const atBest = attempts.map(score => ({ ...score, quiz_context: 'REVIEW_14D_PLUS' as const }));
  const groups = JOLLY_GROUPS.map((_, i): GroupOfChild => {
    return child => ({ group: i + 1, since: child.group_assigned_at ?? '' });
  });
  const able = [undefined, ...groups].flatMap(groupOf =>
    masteryWatchPuts(club, students, atBest, today, '', groupOf),
  );
  const ids = new Set(able.map(child => child.student_id));
  return attempts.filter(({ student_id }) => ids.has(student_id));
}
