import { hasTrigger } from '../../rules/assessment/notes/triggers.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import { nominationsOf } from '../../rules/club/assess-board/nominations.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

interface KnownClub {
  students: readonly Student[];
  /** Read where the caller has none. */
  results?: { assessments: readonly Assessment[]; diagnostics: readonly SkillCheck[] };
}

/** By child: the check that a class note asks for and nobody has done yet. */
export async function loadAskedChecks(
  clubId: string,
  { students, results }: KnownClub,
  store: Store = getStore(),
): Promise<Map<string, string>> {
  const active = new Set(students.filter(child => child.active).map(child => child.student_id));
  const { liveObservations } = await loadClub(clubId, ['liveObservations'], store);
  const observations = liveObservations.filter(
    note => hasTrigger(note) && note.trigger.status === 'QUEUED' && active.has(note.student_id),
  );
  if (observations.length === 0) return new Map();
  const done = results ?? (await loadClub(clubId, ['assessments', 'diagnostics'], store));
  const { skill, placement } = nominationsOf({ ...done, students, observations });
  return new Map([
    ...[...placement.keys()].map(id => [id, 'placement'] as const),
    ...[...skill.keys()].map(
      id => [id, placement.has(id) ? 'placement and skill check' : 'skill check'] as const,
    ),
  ]);
}
