import { localDateOf } from '../../base/dates.ts';
import type { EnrollmentStatus } from './club-constants.ts';

export interface EnrollmentFields {
  readonly active: boolean;
  readonly enrollment_status?: EnrollmentStatus;
}

export function enrollmentOf(child: EnrollmentFields): EnrollmentStatus {
  if (child.active) return 'ACTIVE';
  return child.enrollment_status === 'ALUMNI' ? 'ALUMNI' : 'PAUSED';
}

export function withoutAlumni<Child extends EnrollmentFields>(children: readonly Child[]): Child[] {
  return children.filter(child => enrollmentOf(child) !== 'ALUMNI');
}

/** The very same record when nothing changes. */
export function withEnrollment<Child extends EnrollmentFields>(
  child: Child,
  status: EnrollmentStatus,
): Child {
  const active = status === 'ACTIVE';
  if (child.enrollment_status === status && child.active === active) return child;
  return { ...child, enrollment_status: status, active };
}

interface ReturnFields extends EnrollmentFields {
  readonly back_since?: string;
  readonly consecutive_absences: number;
  readonly last_edits?: { readonly active?: { readonly updated_at: string } };
}

/**
 * A child who was away or had left is back from that day on. Nobody has to ask after it for the weeks before, unless
 * “Pause” was pressed by mistake and is taken back on the same day.
 */
export function withReturn<Child extends ReturnFields>(child: Child, today: string): Child {
  const back = withEnrollment(child, 'ACTIVE');
  const changedOn = localDateOf(child.last_edits?.active?.updated_at ?? '');
  if (child.active || (enrollmentOf(child) === 'PAUSED' && changedOn === today)) return back;
  return { ...back, back_since: today, consecutive_absences: 0 };
}

/** The quarter in which a child joined: `2026-Q1`. */
export function entryCohortFor(date: string): string {
  const [year, month] = date.split('-');
  return `${year}-Q${Math.ceil(Number(month) / 3)}`;
}

/** The stored quarter; a child without a sound one joined when its record was made. */
export function entryCohortOf(child: {
  readonly entry_cohort?: string;
  readonly created_at: string;
}): string {
  if (child.entry_cohort && /^\d{4}-Q[1-4]$/.test(child.entry_cohort)) return child.entry_cohort;
  const created = localDateOf(child.created_at);
  return created ? entryCohortFor(created) : '';
}
