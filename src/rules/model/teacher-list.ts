/*
 * Decides whether a profile may be added, updated or deleted. The change is first held against the
 * present list, then applied to a copy, and the admin and seat rules are judged on that copy.
 * Nothing is stored here: the caller gets a key of the message table, or null.
 */
import type { Seat, StaffRole } from './club-constants.ts';

export interface ListedTeacher {
  teacher_id: string;
  seat: Seat | null;
  roles: readonly StaffRole[];
}

export type TeacherListChange =
  /** A new profile has an empty `teacher_id`. */
  | { kind: 'add'; teacher: ListedTeacher }
  | { kind: 'update'; teacher: ListedTeacher }
  | { kind: 'delete'; teacher_id: string };

export const TEACHER_RULE_MESSAGES = {
  UNKNOWN_TEACHER: 'This profile is no longer on this device.',
  LAST_TEACHER: 'You cannot delete the last profile on this device.',
  NO_ADMIN_LEFT: 'At least one profile on this device must be an admin.',
  SEAT_TAKEN: 'Another profile on this device already has this seat.',
} as const;

/**
 * Taken from the table, so a rule can't be returned without a message for it.
 */
export type TeacherRule = keyof typeof TEACHER_RULE_MESSAGES;

/** The rule that a change to this device's profiles would break, or null. */
export function checkTeacherList(
  teachers: readonly ListedTeacher[],
  change: TeacherListChange,
): TeacherRule | null {
  if (change.kind !== 'add') {
    const id = change.kind === 'delete' ? change.teacher_id : change.teacher.teacher_id;
    if (!teachers.some(teacher => teacher.teacher_id === id)) return 'UNKNOWN_TEACHER';
  }
  // Must come before the admin rule: an empty list has no admin, so deleting the only profile
  // would otherwise be answered with NO_ADMIN_LEFT.
  if (change.kind === 'delete' && teachers.length <= 1) return 'LAST_TEACHER';
  const result = changed(teachers, change);
  // Looks at the list after the change, so taking the role from the last admin is refused just as
  // deleting that profile is.
  if (!result.some(teacher => teacher.roles.includes('ADMIN'))) return 'NO_ADMIN_LEFT';
  if (change.kind === 'delete' || change.teacher.seat === null) return null;
  const { seat } = change.teacher;
  // The changed profile is itself in the list, so one holder of the seat is right and two are a
  // clash.
  return result.filter(teacher => teacher.seat === seat).length > 1 ? 'SEAT_TAKEN' : null;
}

function changed(teachers: readonly ListedTeacher[], change: TeacherListChange): ListedTeacher[] {
  switch (change.kind) {
    case 'add':
      return [...teachers, change.teacher];
    case 'update':
      return teachers.map(teacher =>
        teacher.teacher_id === change.teacher.teacher_id ? change.teacher : teacher,
      );
    case 'delete':
      return teachers.filter(teacher => teacher.teacher_id !== change.teacher_id);
  }
}
