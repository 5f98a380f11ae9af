import type { AuditAction } from '../../store/audit-actions.ts';
import type { AuditDetails } from '../../store/audit-entries.ts';
import type { Teacher } from '../../store/profiles.ts';
import { getStore } from '../../store/store.ts';
import { session } from './session.ts';

/**
 * Notes in the activity log what an adult did, by default the signed-in one. Never fails: the work
 * itself is done.
 */
export async function writeAudit(
  action: AuditAction,
  targetId: string | null = null,
  details: AuditDetails = {},
  teacher: Pick<Teacher, 'seat' | 'roles'> | null = session.teacher,
): Promise<void> {
  try {
    await getStore().audit({
      seat: teacher?.seat ?? null,
      roles: [...(teacher?.roles ?? [])],
      action,
      target_id: targetId,
      details,
    });
  } catch (error) {
    console.error('Could not write to the activity log', error);
  }
}
