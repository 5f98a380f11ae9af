import { localDate } from '../../base/dates.ts';
import { hasTrigger } from '../../rules/assessment/notes/triggers.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import { nominationsOf } from '../../rules/club/assess-board/nominations.ts';
import { wholeDayOf } from '../../rules/club/sessions/club-days.ts';
import { nextOpenSession } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

interface KnownClub {
  students: readonly Student[];
  sessions: readonly ClassSession[];
  /** Read where the caller has none. */
  results?: { assessments: readonly Assessment[]; diagnostics: readonly SkillCheck[] };
}

/**
 * By child: the check that a class note asks for and nobody has done yet. What was put off until next week is asked
 * for once the session of the note is over.
 */
export async function loadAskedChecks(
  clubId: string,
  { students, sessions, results }: KnownClub,
  store: Store = getStore(),
): Promise<Map<string, string>> {
  const active = new Set(students.filter(child => child.active).map(child => child.student_id));
  const { liveObservations } = await loadClub(clubId, ['liveObservations'], store);
  const next = nextOpenSession(sessions, localDate());
  const idsOfNext = next && wholeDayOf(next, sessions).ids;
  const observations = liveObservations.filter(
    note =>
      hasTrigger(note) &&
      note.trigger.status === 'QUEUED' &&
      active.has(note.student_id) &&
      !(note.trigger.mode === 'QUEUE_NEXT_WEEK' && idsOfNext?.has(note.session_id)),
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
