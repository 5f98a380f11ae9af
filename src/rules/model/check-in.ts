import type { ClassSession } from './class-session.ts';

/** Whether the check-in was taken: somebody came. Absences alone don't tell, for families send word beforehand. */
export function isCheckedIn({
  attendance_records = [],
}: Partial<Pick<ClassSession, 'attendance_records'>>): boolean {
  return attendance_records.some(({ status }) => status === 'P');
}
