import type { Student } from '../../model/student.ts';
import { isSkillCheckResult, type SkillCheck } from '../skill/skill-check.ts';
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

/** The children for whom these checks bring news. */
export function newlySkillChecked(
  children: readonly Student[],
  checks: readonly SkillCheck[],
): Student[] {
  const known = new Map(children.map(child => [child.student_id, child]));
  const changed = new Map<string, Student>();
  for (const check of checks) {
    const child = changed.get(check.student_id) ?? known.get(check.student_id);
    const checked = child && withSkillCheck(child, check);
    if (checked && checked !== child) changed.set(check.student_id, checked);
  }
  return [...changed.values()];
}
