import type { ClassSession } from '../../model/class-session.ts';

/** Records made before the club's first week count as week 1. */
export function isInWeek(record: { readonly week_number: number }, week: number): boolean {
  return week <= 1 ? record.week_number <= 1 : record.week_number === week;
}

export function assessmentsOfWeek<Row extends { readonly week_number: number }>(
  assessments: readonly Row[],
  week: number,
): Row[] {
  return assessments.filter(assessment => isInWeek(assessment, week));
}

/** Sessions are never dated before week 1, so only the exact number counts. */
export function sessionsOfWeek(sessions: readonly ClassSession[], week: number): ClassSession[] {
  return sessions.filter(session => session.week_number === week);
}
