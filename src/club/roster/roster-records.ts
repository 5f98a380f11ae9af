/*
 * Loads the four kinds of record that tell about a club's children and makes them easy to ask for
 * by child. `loadEvidence` yields flat lists for one club, and `evidenceByChild` turns such lists
 * into a function from student id to that child's share.
 */
import { groupedBy } from '../../base/grouped-by.ts';
import type { Evidence } from '../../rules/club/children/evidence.ts';
import { getStore } from '../../store/store.ts';

export async function loadEvidence(clubId: string): Promise<Evidence> {
  const store = getStore();
  const ofClub = { cohort_id: clubId };
  // All four queries must succeed, or the load rejects as a whole.
  const [assessments, checks, plans, notes] = await Promise.all([
    store.assessments.query(ofClub),
    store.diagnostics.query(ofClub),
    store.nextStepPlans.query(ofClub),
    store.liveObservations.query(ofClub),
  ]);
  return { assessments, checks, plans, notes };
}

/** Sorts the club's records by child once, so that no row searches through those of all. */
export function evidenceByChild(club: Evidence): (studentId: string) => Evidence {
  const idOf = (record: { student_id: string }) => record.student_id;
  const assessments = groupedBy(club.assessments, idOf);
  const checks = groupedBy(club.checks, idOf);
  const plans = groupedBy(club.plans, idOf);
  const notes = groupedBy(club.notes, idOf);
  // The grouping is done by now, so a call costs four lookups. Empty lists stand for a child
  // without records.
  return id => ({
    assessments: assessments.get(id) ?? [],
    checks: checks.get(id) ?? [],
    plans: plans.get(id) ?? [],
    notes: notes.get(id) ?? [],
  });
}
