/*
 * Carries the time and form of a skill check over to the child's own record. Checks that do not
 * count as a result are dropped first, then the time is brought within the day of the check, and
 * last it is compared with what the child already has.
 */
import { withField } from '../../../base/fields.ts';
import type { Student } from '../../model/student.ts';
import type { SkillCheck } from '../skill/skill-check.ts';
import { isSkillCheckResult } from '../skill/skill-check-result.ts';
import { resultTime } from './result-day.ts';

type LatestCheck = Pick<Student, 'skill_checked_at' | 'skill_checked_form'>;

/** The very same child when the check is known or older. */
function withLatestCheck(child: Student, latest: LatestCheck): Student {
  const { skill_checked_at: time, skill_checked_form: form } = latest;
  // The times are compared as text. An equal time counts as known, and a child without an earlier
  // check compares as '', so any time is newer.
  if (!time || time <= (child.skill_checked_at ?? '')) return child;
  return withField({ ...child, skill_checked_at: time }, 'skill_checked_form', form);
}

export function withSkillCheck(child: Student, check: SkillCheck): Student {
  if (!isSkillCheckResult(check)) return child;
  return withLatestCheck(child, {
    skill_checked_at: resultTime(check.assessed_on, check.updated_at),
    skill_checked_form: check.form_id,
  });
}
