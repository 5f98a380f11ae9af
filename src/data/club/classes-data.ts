import type { ClassesData } from '../../rules/club/figures/classes-overview.ts';
import { getStore } from '../../store/store.ts';

/** A club's records for the classes screen and the session review, read side by side. */
export async function loadClassesData(club: { cohort_id: string }): Promise<ClassesData> {
  const store = getStore();
  const ofClub = { cohort_id: club.cohort_id };
  const [sessions, students, teams, assessments, diagnostics, plans, observations] =
    await Promise.all([
      store.classSessions.query(ofClub),
      store.students.query(ofClub),
      store.teams.query(ofClub),
      store.assessments.query(ofClub),
      store.diagnostics.query(ofClub),
      store.nextStepPlans.query(ofClub),
      store.liveObservations.query(ofClub),
    ]);
  return { sessions, students, teams, assessments, diagnostics, plans, observations };
}
