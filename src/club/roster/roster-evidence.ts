/*
 * Reads a club's records from the store and arranges them for questions about one child.
 * `loadRosterRecords` fetches them as flat lists, and `sortByChild` then groups four of these by
 * student and counts from the sessions the weeks in which each child was present. Its result keeps
 * the flat lists beside the lookups, so the sessions stay at hand as a whole.
 */
import type { LiveObservation } from '../../assessment/engine/notes/observations.ts';
import type { Assessment } from '../../assessment/engine/placement/assessment-record.ts';
import type { NextStepPlan } from '../../assessment/engine/skill/next-step-plans.ts';
import type { SkillCheck } from '../../assessment/engine/skill/skill-check.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import { getStore } from '../../store/store.ts';
import type { ClassSession } from '../rules/class-session.ts';

export interface RosterRecords {
  sessions: readonly ClassSession[];
  /** Placements and big assessments alike. */
  assessments: readonly Assessment[];
  checks: readonly SkillCheck[];
  plans: readonly NextStepPlan[];
  notes: readonly LiveObservation[];
}

/** The records of one child. */
export type ChildEvidence = Omit<RosterRecords, 'sessions'>;

/** The club's records sorted by child, so that a row never searches through those of all. */
export interface RosterEvidence extends RosterRecords {
  of: (studentId: string) => ChildEvidence;
  /** In how many weeks each child was here. */
  weeksHere: ReadonlyMap<string, number>;
}

export async function loadRosterRecords(clubId: string): Promise<RosterRecords> {
  const store = getStore();
  const ofClub = { cohort_id: clubId };
  // The queries run side by side, and one failure rejects the whole load, so nobody gets half the
  // records. The names on the left must keep the order of the queries.
  const [sessions, assessments, checks, plans, notes] = await Promise.all([
    store.classSessions.query(ofClub),
    store.assessments.query(ofClub),
    store.diagnostics.query(ofClub),
    store.nextStepPlans.query(ofClub),
    store.liveObservations.query(ofClub),
  ]);
  return { sessions, assessments, checks, plans, notes };
}

export function sortByChild(records: RosterRecords): RosterEvidence {
  const idOf = (record: { student_id: string }) => record.student_id;
  const assessments = groupedBy(records.assessments, idOf);
  const checks = groupedBy(records.checks, idOf);
  const plans = groupedBy(records.plans, idOf);
  const notes = groupedBy(records.notes, idOf);
  return {
    ...records,
    // A child without records gets empty lists, never undefined, so callers can search them
    // without a check.
    of: id => ({
      assessments: assessments.get(id) ?? [],
      checks: checks.get(id) ?? [],
      plans: plans.get(id) ?? [],
      notes: notes.get(id) ?? [],
    }),
    weeksHere: countWeeksHere(records.sessions),
  };
}

/**
 * Counts weeks, not sessions. A child who was never marked 'P' has no entry at all, so readers
 * must take a missing one as 0.
 */
function countWeeksHere(sessions: readonly ClassSession[]): Map<string, number> {
  const counts = new Map<string, number>();
  for (const ofWeek of groupedBy(sessions, session => session.week_number).values()) {
    const here = ofWeek
      .flatMap(session => session.attendance_records)
      .filter(({ status }) => status === 'P');
    // The set makes several sessions in one week count once: 'P' twice in week 3 and once in week
    // 4 gives 2, not 3.
    for (const id of new Set(here.map(record => record.student_id))) {
      counts.set(id, (counts.get(id) ?? 0) + 1);
    }
  }
  return counts;
}
