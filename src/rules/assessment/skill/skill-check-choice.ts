import { compareCodeUnits } from '../../../base/compare.ts';
import { dayNumberOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { Student } from '../../model/student.ts';
import { isLongAgo } from '../placement/newest-result.ts';
import { partResult } from './part-results.ts';
import { plannedParts } from './planned-parts.ts';
import { readParts } from './read-parts.ts';
import { checkOpenSince, hasSkillCheckBegun, type SkillCheck } from './skill-check.ts';
import type { SkillCheckBank } from './skill-check-bank.ts';
import { SKILL_CHECK_FORMS, type SkillCheckFormId, type SkillCheckPart } from './skill-enums.ts';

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
 * The child's unfinished check on this device; no other device can go on with it. One that was left on an earlier day is
 * over once the child was checked since, or reads better by now than in its first parts.
 */
export function openSkillCheckOn(
  checks: readonly SkillCheck[],
  { student_id, skill_checked_at = '' }: CheckedChild,
  deviceId: string,
  today: string,
): SkillCheck | null {
  const open = checks
    .filter(check => check.student_id === student_id && check.device_id === deviceId)
    .filter(({ status, run }) => status === 'IN_PROGRESS' && run)
    .filter(check => check.assessed_on === today || check.updated_at >= skill_checked_at)
    .filter(check => !isLeftTooLong(check, today));
  return open.sort(byNewestId)[0] ?? null;
}

/** What was read to the end is a result of its day, however late it is saved. */
function isLeftTooLong(check: SkillCheck, today: string): boolean {
  const since = checkOpenSince(check, today);
  if (since === null || !isLongAgo(dayNumberOf(today) - dayNumberOf(since))) return false;
  return !isReadToTheEnd(check);
}

/** `read` are the parts that only lack “Done with this part”. */
function isReadToTheEnd(
  { planned_subtests, subtests }: SkillCheck,
  read: readonly SkillCheckPart[] = [],
): boolean {
  const parts = plannedParts(planned_subtests);
  return parts.every(part => partResult(subtests, part) || read.includes(part));
}

/** The check that a child has read to the end and nobody has finished since: its result doesn't count yet. */
export function checkToFinish(
  checks: readonly SkillCheck[],
  { student_id, skill_checked_at = '' }: CheckedChild,
  { forms }: SkillCheckBank,
): SkillCheck | undefined {
  const open = checks.filter(
    check =>
      check.student_id === student_id &&
      check.status === 'IN_PROGRESS' &&
      check.updated_at >= skill_checked_at,
  );
  return open.find(check => {
    const form = forms.find(({ form_id }) => form_id === check.form_id);
    return isReadToTheEnd(check, form && readParts(form, check));
  });
}

export interface BegunSkillCheck {
  id: string;
  begun_on: string;
  /** The child has read everything, but nobody has saved it. */
  is_read: boolean;
}

/**
 * By child, the check that was begun on this device and not finished: no other one can go on with it. After some weeks
 * the child's page does so only by its id.
 */
export function begunSkillChecks(
  students: readonly Student[],
  checks: readonly SkillCheck[],
  bank: SkillCheckBank,
  deviceId: string,
  today: string,
): Map<string, BegunSkillCheck> {
  const here = checks.filter(
    ({ device_id, status }) => device_id === deviceId && status === 'IN_PROGRESS',
  );
  const byChild = groupedBy(here, ({ student_id }) => student_id);
  const begun = new Map<string, BegunSkillCheck>();
  for (const child of students) {
    const own = byChild.get(child.student_id) ?? [];
    const read = checkToFinish(own, child, bank);
    const check = read ?? openSkillCheckOn(own, child, deviceId, today);
    if (!check || !hasSkillCheckBegun(check)) continue;
    const begun_on = checkOpenSince(check, today) ?? check.assessed_on;
    begun.set(child.student_id, { id: check.id, begun_on, is_read: check === read });
  }
  return begun;
}

export function latestCompletedSkillCheck(
  checks: readonly SkillCheck[],
  studentId: string,
): SkillCheck | null {
  return checksNewestFirst(checks, studentId)[0] ?? null;
}

export function checksNewestFirst(checks: readonly SkillCheck[], studentId: string): SkillCheck[] {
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
  const open = openSkillCheckOn(checks, child, deviceId, today);
  if (open) return open;
  const latest = latestCompletedSkillCheck(checks, child.student_id);
  return latest?.assessed_on === today ? latest : null;
}

function byNewestId(a: SkillCheck, b: SkillCheck): number {
  return compareCodeUnits(b.id, a.id);
}
