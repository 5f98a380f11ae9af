/*
 * Runs a table of role lists through `rolesGrant`: permissions add up over the roles one adult
 * holds, an admin alone takes no attendance, and an empty role list grants nothing.
 */
import { expect, test } from 'vitest';
import type { StaffRole } from '../../rules/model/club-constants.ts';
import { type Permission, rolesGrant } from './roles.ts';

test.each<[StaffRole[], Permission, boolean]>([
  [['ADMIN'], 'attendance.take', false],
  [['ADMIN'], 'assessment.run', false],
  [['TEACHER', 'ADMIN'], 'attendance.take', true],
  [['TEACHER', 'ADMIN'], 'device.wipe', true],
  [['TEACHER'], 'promotion.approve', false],
  [['LEAD_TEACHER'], 'promotion.approve', true],
  [['LEAD_TEACHER'], 'settings.open', false],
  [[], 'roster.view', false],
])('an adult who is %j: may %s is %s', (roles, permission, isGranted) => {
  expect(rolesGrant(roles, permission)).toBe(isGranted);
});
