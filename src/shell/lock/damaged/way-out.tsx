import type { ComponentChild } from 'preact';
import { loadReadableRoles } from '../../../data/damaged-device.ts';
import type { ReadableRoles } from '../../../store/readable-roles.ts';
import { rolesGrant } from '../../session/roles.ts';
import { EraseAndRestore } from './EraseAndRestore.tsx';

/**
 * With a damaged club or admin nobody reaches Settings, so the lock screen has to offer the erase.
 * Null for an adult who may not erase.
 */
export async function wayOutOfDamage(
  teacherId: string,
  pin: string,
  onCancel: () => void,
): Promise<ComponentChild> {
  const adults = await loadReadableRoles(teacherId, pin);
  const adult = adults.find(({ teacher_id }) => teacher_id === teacherId);
  if (!adult) return null;
  // A device always has an admin: when no readable profile is one, a damaged one was.
  const mayErase = adult.roles ? isAdmin(adult) : !adults.some(isAdmin);
  if (!mayErase) return null;
  return <EraseAndRestore eraser={{ ...adult, roles: adult.roles ?? [] }} onCancel={onCancel} />;
}

function isAdmin({ roles }: ReadableRoles): boolean {
  return rolesGrant(roles ?? [], 'device.wipe');
}
