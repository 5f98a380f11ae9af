import type { ClassesData } from '../../rules/club/figures/classes-overview.ts';
import { notesInSessions } from '../../rules/club/sessions/notes-in-sessions.ts';
import { loadClub } from '../load-club.ts';

/** A club's records for the classes screen and the session review, read side by side. */
export async function loadClassesData(club: { cohort_id: string }): Promise<ClassesData> {
  const { classSessions, nextStepPlans, liveObservations, ...rest } = await loadClub(
    club.cohort_id,
    [
      'classSessions',
      'students',
      'teams',
      'assessments',
      'diagnostics',
      'nextStepPlans',
      'liveObservations',
    ],
  );
  const observations = notesInSessions(liveObservations, classSessions);
  return { ...rest, sessions: classSessions, plans: nextStepPlans, observations };
}
