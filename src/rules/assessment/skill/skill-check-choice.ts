import { compareCodeUnits } from '../../../base/compare.ts';
import type { Student } from '../../model/student.ts';
import type { SkillCheck } from './skill-check.ts';
import { SKILL_CHECK_FORMS, type SkillCheckFormId } from './skill-enums.ts';

/**
 * The form of a child's next check. Children who wait beside the table hear the one before them, and
 * a child who is checked again remembers: both get other items. The last check may be on another device.
 */
export function nextSkillCheckForm(
  checks: readonly SkillCheck[],
  child: Pick<Student, 'student_id' | 'skill_checked_form'>,
  deviceId: string,
  today: string,
): SkillCheckFormId {
  const { student_id: studentId, skill_checked_form: knownLast } = child;
  const newestFirst = [...checks].sort(byNewestId);
  const usedHere = newestFirst.find(
    ({ device_id, assessed_on, student_id }) =>
      device_id === deviceId && assessed_on === today && student_id !== studentId,
  )?.form_id;
  const childsLast = newestFirst.find(({ student_id }) => student_id === studentId)?.form_id;
  const start = usedHere ? SKILL_CHECK_FORMS.indexOf(usedHere) + 1 : 0;
  const inTurn = [...SKILL_CHECK_FORMS.slice(start), ...SKILL_CHECK_FORMS.slice(0, start)];
  return inTurn.find(form => ![usedHere, childsLast, knownLast].includes(form))!;
}

type CheckedChild = Pick<Student, 'student_id' | 'skill_checked_at'>;

/**
 * The child's unfinished check on this device; no other device can go on with it. It is over once the child was
 * checked since.
 */
export function openSkillCheckOn(
  checks: readonly SkillCheck[],
  { student_id, skill_checked_at = '' }: CheckedChild,
  deviceId: string,
): SkillCheck | null {
  const open = checks
    .filter(check => check.student_id === student_id && check.device_id === deviceId)
    .filter(({ status, run }) => status === 'IN_PROGRESS' && run)
    .filter(({ updated_at }) => updated_at >= skill_checked_at);
  return open.sort(byNewestId)[0] ?? null;
}

export function latestCompletedSkillCheck(
  checks: readonly SkillCheck[],
  studentId: string,
): SkillCheck | null {
  return checksNewestFirst(checks, studentId)[0] ?? null;
}

function checksNewestFirst(checks: readonly SkillCheck[], studentId: string): SkillCheck[] {
  const completed = checks.filter(
    ({ student_id, status }) => student_id === studentId && status === 'COMPLETED',
  );
  return completed.sort(
    (a, b) =>
      compareCodeUnits(b.assessed_on, a.assessed_on) ||
      compareCodeUnits(b.updated_at, a.updated_at) ||
      byNewestId(a, b),
  );
}

/** The check to go on with, else the one completed today. */
export function currentSkillCheckFor(
  checks: readonly SkillCheck[],
  child: CheckedChild,
  deviceId: string,
  today: string,
): SkillCheck | null {
  const open = openSkillCheckOn(checks, child, deviceId);
  if (open) return open;
  const latest = latestCompletedSkillCheck(checks, child.student_id);
  return latest?.assessed_on === today ? latest : null;
}

function byNewestId(a: SkillCheck, b: SkillCheck): number {
  return compareCodeUnits(b.id, a.id);
}
