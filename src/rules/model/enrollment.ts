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
