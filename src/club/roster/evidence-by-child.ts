import { groupedBy } from '../../base/grouped-by.ts';
import type { Evidence } from '../../rules/club/children/evidence.ts';

/** Sorts the club's records by child once, so that no row searches through those of all. */
export function evidenceByChild(club: Evidence): (studentId: string) => Evidence {
  const idOf = (record: { student_id: string }) => record.student_id;
  const assessments = groupedBy(club.assessments, idOf);
  const checks = groupedBy(club.checks, idOf);
  const plans = groupedBy(club.plans, idOf);
  const notes = groupedBy(club.notes, idOf);
  return id => ({
    assessments: assessments.get(id) ?? [],
    checks: checks.get(id) ?? [],
    plans: plans.get(id) ?? [],
    notes: notes.get(id) ?? [],
  });
}
