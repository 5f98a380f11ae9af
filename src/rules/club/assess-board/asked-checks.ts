import type { LiveObservation } from '../../assessment/notes/observations.ts';
import { hasTrigger } from '../../assessment/notes/triggers.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { nextOpenSession } from '../sessions/session-days.ts';
import { type NotedClub, nominationsOf } from './nominations.ts';
import { placementsOnHold } from './placements-on-hold.ts';

interface AskedClub extends NotedClub {
  /** Tells of its rounds. */
  cohort: Pick<Cohort, 'config' | 'start_date'> | undefined;
  sessions: readonly ClassSession[];
}

/** By child: the check that a class note asks for and nobody has done yet. */
export function askedChecks(club: AskedClub, today: string): Map<string, string> {
  const asked = nominationsOf({ ...club, observations: askingNotes(club, today) });
  const onHold = placementsOnHoldNext(club, today);
  const { skill } = asked;
  const placement = new Set([...asked.placement.keys()].filter(id => !onHold.has(id)));
  return new Map([
    ...[...placement].map(id => [id, 'placement'] as const),
    ...[...skill.keys()].map(
      id => [id, placement.has(id) ? 'placement and skill check' : 'skill check'] as const,
    ),
  ]);
}

/** Whose placement has to wait at the next session, whoever asks for it. */
export function placementsOnHoldNext(
  club: Pick<AskedClub, 'cohort' | 'sessions' | 'students' | 'assessments'>,
  today: string,
): ReadonlySet<string> {
  const { cohort, sessions } = club;
  if (!cohort) return new Set();
  const next = nextOpenSession(sessions, today);
  const week = next?.week_number ?? weekNumberOf(today, cohort.start_date);
  return placementsOnHold({ ...club, config: cohort.config }, week);
}

/** What was put off until next week is asked for once the session of the note is over. */
export function askingNotes(
  { students, sessions, observations }: Pick<AskedClub, 'students' | 'sessions' | 'observations'>,
  today: string,
): LiveObservation[] {
  const active = new Set(students.filter(child => child.active).map(child => child.student_id));
  const next = nextOpenSession(sessions, today);
  return observations.filter(
    note =>
      hasTrigger(note) &&
      note.trigger.status === 'QUEUED' &&
      active.has(note.student_id) &&
      !(note.trigger.mode === 'QUEUE_NEXT_WEEK' && note.session_id === next?.class_session_id),
  );
}
