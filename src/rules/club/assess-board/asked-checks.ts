import type { LiveObservation } from '../../assessment/notes/observations.ts';
import { hasTrigger } from '../../assessment/notes/triggers.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { wholeDayOf } from '../sessions/club-days.ts';
import { nextOpenSession } from '../sessions/session-days.ts';
import { type NotedClub, nominationsOf } from './nominations.ts';

interface AskedClub extends NotedClub {
  sessions: readonly ClassSession[];
}

/** By child: the check that a class note asks for and nobody has done yet. */
export function askedChecks(club: AskedClub, today: string): Map<string, string> {
  const { skill, placement } = nominationsOf({ ...club, observations: askingNotes(club, today) });
  return new Map([
    ...[...placement.keys()].map(id => [id, 'placement'] as const),
    ...[...skill.keys()].map(
      id => [id, placement.has(id) ? 'placement and skill check' : 'skill check'] as const,
    ),
  ]);
}

/** What was put off until next week is asked for once the session of the note is over. */
export function askingNotes(
  { students, sessions, observations }: Pick<AskedClub, 'students' | 'sessions' | 'observations'>,
  today: string,
): LiveObservation[] {
  const active = new Set(students.filter(child => child.active).map(child => child.student_id));
  const next = nextOpenSession(sessions, today);
  const idsOfNext = next && wholeDayOf(next, sessions).ids;
  return observations.filter(
    note =>
      hasTrigger(note) &&
      note.trigger.status === 'QUEUED' &&
      active.has(note.student_id) &&
      !(note.trigger.mode === 'QUEUE_NEXT_WEEK' && idsOfNext?.has(note.session_id)),
  );
}
