/*
 * Gives each staff role a fixed set of permissions and answers whether a list of roles grants one
 * of them. The three constant lists feed both the `Permission` type and the lookup sets, so a name
 * added to a list becomes valid and granted together.
 */
import type { StaffRole } from '../../rules/model/club-constants.ts';

export const ROLE_LABELS: Record<StaffRole, string> = {
  TEACHER: 'Teacher',
  LEAD_TEACHER: 'Lead teacher',
  ADMIN: 'Admin',
};

const TEACHING = [
  'roster.view',
  'roster.edit',
  'attendance.take',
  'assessment.run',
  'promotion.flag_watch',
  'huddle.view',
  'print',
  'bundle.export',
  'bundle.import_roster',
  'stories.read',
  'family.card',
  'books.manage',
  'session.delete',
] as const;

const LEADING = [
  'promotion.approve',
  'group.override',
  'groups.generate',
  'bundle.merge_results',
  'huddle.confirm',
  'export.csv',
  'stories.review',
  'timeline.edit',
  'report.view',
  'student.export_records',
  'irr.lead',
  'mentor.promote',
  'teams.edit',
] as const;

/** An admin runs the device, not the class: taking attendance needs the teacher's role as well. */
const ADMINISTERING = [
  'roster.view',
  'bundle.export',
  'bundle.import_roster',
  'stories.read',
  'export.csv',
  'stories.review',
  'timeline.edit',
  'report.view',
  'student.export_records',
  'mentor.promote',
  'teams.edit',
  'settings.open',
  'teachers.manage',
  'cohort.create',
  'cohort.configure',
  'student.delete',
  'device.wipe',
  'stories.import',
  'audit.view',
  'cloud.sync',
] as const;

export type Permission =
  (typeof TEACHING)[number] | (typeof LEADING)[number] | (typeof ADMINISTERING)[number];

/**
 * Admins inherit nothing from the teaching lists: what they share, such as `roster.view`, has to
 * stand in their own list as well. A lead teacher gets the teacher's set plus the leading one.
 */
const GRANTS: Record<StaffRole, ReadonlySet<Permission>> = {
  TEACHER: new Set(TEACHING),
  LEAD_TEACHER: new Set([...TEACHING, ...LEADING]),
  ADMIN: new Set(ADMINISTERING),
};

/** True when any one of the roles grants the permission. */
export function rolesGrant(roles: readonly StaffRole[], permission: Permission): boolean {
  // An empty list gives false, because `some` finds no role to try.
  return roles.some(role => GRANTS[role].has(permission));
}
