import type { SkillCheck } from './skill-check.ts';

/** A finished skill check; the 30-second made-up word check before a move-up isn't one. */
export function isSkillCheckResult(check: SkillCheck): boolean {
  return check.status === 'COMPLETED' && check.purpose !== 'MOVE_UP_CHECK';
}
