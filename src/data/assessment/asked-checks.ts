/*
 * Joins the class notes in the store with records that the caller has already loaded, and leaves
 * the decision which checks are still open to the rules. Only the notes and the cohort are read
 * here.
 */
import { localDate } from '../../base/dates.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import { askedChecks, askingNotes } from '../../rules/club/assess-board/asked-checks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

/**
 * The notes are judged against these lists, so they should belong to the same club as the clubId
 * passed beside them.
 */
interface KnownClub {
  students: readonly Student[];
  sessions: readonly ClassSession[];
  results: { assessments: readonly Assessment[]; diagnostics: readonly SkillCheck[] };
}

/** By child: the check that a class note asks for and nobody has done yet. */
export async function loadAskedChecks(
  clubId: string,
  { students, sessions, results }: KnownClub,
  store: Store = getStore(),
): Promise<Map<string, string>> {
  const { liveObservations: observations } = await loadClub(clubId, ['liveObservations'], store);
  const notes = { students, sessions, observations };
  // Without an asking note the answer is empty whatever the results say, which saves reading the
  // cohort.
  if (askingNotes(notes, localDate()).length === 0) return new Map();
  const cohort = await store.cohorts.get(clubId);
  return askedChecks({ cohort, ...results, ...notes }, localDate());
}
