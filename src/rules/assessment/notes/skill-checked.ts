import type { Student } from '../../model/student.ts';
import type { SkillCheck } from '../skill/skill-check.ts';
import { isSkillCheckResult } from '../skill/skill-check-result.ts';
import { resultTime } from './result-day.ts';

/** The very same child when the time is known or older. */
export function withSkillCheckedAt(child: Student, time: string | undefined): Student {
  if (!time || time <= (child.skill_checked_at ?? '')) return child;
  return { ...child, skill_checked_at: time };
}

export function withSkillCheck(child: Student, check: SkillCheck): Student {
  if (!isSkillCheckResult(check)) return child;
  return withSkillCheckedAt(child, resultTime(check.assessed_on, check.updated_at));
}
