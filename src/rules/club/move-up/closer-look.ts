import { localDateOf } from '../../../base/dates.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { isSkillCheckResult } from '../../assessment/skill/skill-check-result.ts';
import type { Student } from '../../model/student.ts';
import type { MoveUpAdvice } from './move-up-advice.ts';

type CheckedChild = Pick<Student, 'student_id' | 'skill_checked_at'>;

/** Whether the advice still asks for a skill check: none was done since the result that it rests on. */
export function needsCloserLook(
  child: CheckedChild,
  { state }: Pick<MoveUpAdvice, 'state'>,
  basis: Pick<Assessment, 'assessed_on'> | undefined,
  checks: readonly SkillCheck[],
): boolean {
  if (state !== 'FLAG_FOR_DIAGNOSTIC' || !basis) return false;
  return !isSkillCheckedSince(child, basis.assessed_on, checks);
}

/** A children's list brings the time of the latest check without the check. */
function isSkillCheckedSince(
  { student_id, skill_checked_at }: CheckedChild,
  date: string,
  checks: readonly SkillCheck[],
): boolean {
  const days = checks
    .filter(check => check.student_id === student_id && isSkillCheckResult(check))
    .map(check => check.assessed_on);
  const knownDay = skill_checked_at && localDateOf(skill_checked_at);
  return [...days, knownDay].some(day => day && day >= date);
}
