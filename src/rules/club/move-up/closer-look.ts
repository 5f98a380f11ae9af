import { dateOfDay, dayNumberOf, localDateOf } from '../../../base/dates.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { isOfAllReading, openParts } from '../../assessment/skill/open-parts.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { isSkillCheckResult } from '../../assessment/skill/skill-check-result.ts';
import type { Student } from '../../model/student.ts';
import {
  firstBelowTrack,
  type MoveUpAdvice,
  realPlacements,
  wasBelowTrackBefore,
} from './move-up-advice.ts';

/** So long a child practises what a skill check has found, before the next one. */
const PLAN_DAYS = 28;

/** The first day of the skill checks by whose plans a child still practises on that day. */
export function plansFrom(date: string): string {
  return dateOfDay(dayNumberOf(date) - PLAN_DAYS + 1);
}

/**
 * Whether the advice still asks for a skill check: one since the result that it rests on has answered it, unless it asked
 * for single parts only, as a class note does, and found nothing in them. Another device may have that check. A second
 * result below the class answers it, too: it was no bad day, and the class is in doubt.
 */
export function needsCloserLook(
  child: Student,
  { state, assessment_id, reasons }: Pick<MoveUpAdvice, 'state' | 'assessment_id' | 'reasons'>,
  assessments: readonly Assessment[],
  checks: readonly SkillCheck[],
): boolean {
  const basis = assessments.find(record => record.assessment_id === assessment_id);
  const assessed_on = basis?.assessed_on;
  if (state !== 'FLAG_FOR_DIAGNOSTIC' || !assessed_on) return false;
  if (reasons.includes('BELOW_TRACK')) {
    const firstBelow = firstBelowTrack(child, realPlacements(child.student_id, assessments));
    const isSecond =
      firstBelow &&
      (firstBelow.assessed_on < assessed_on || wasBelowTrackBefore(child, firstBelow));
    if (isSecond) return false;
  }
  const since = reasons.includes('NO_PROGRESS') ? plansFrom(assessed_on) : assessed_on;
  if (isBlendingCheckedSince(child, since, checks)) return false;
  if (reasons.includes('ROTE_MEMORIZER')) return true;
  // A child who doesn't know the letters yet is often spared the made-up words.
  const withGap = checks.filter(check => check.computed?.weakest_subtest);
  return !isSkillCheckedSince({ student_id: child.student_id }, since, withGap);
}

/**
 * Whether a whole skill check since the newest result, the first one below the class, has found no gap: the child may only
 * have had a bad day.
 */
export function isClearedByCheck(
  child: Student,
  assessments: readonly Assessment[],
  checks: readonly SkillCheck[],
): boolean {
  const readOn = firstReadBelowOn(child, assessments);
  if (!readOn) return false;
  // Cards on paper have no questions: an earlier gap in those stays open, and tells nothing about this result.
  const since = checks.filter(
    check =>
      check.student_id === child.student_id &&
      isSkillCheckResult(check) &&
      check.assessed_on >= readOn,
  );
  const open = openParts(since, child.student_id);
  return since.some(isOfAllReading) && open.every(({ status }) => status !== 'GAP');
}

/** The day of the newest result where it is the first below the child's class. */
function firstReadBelowOn(child: Student, assessments: readonly Assessment[]): string | null {
  const results = realPlacements(child.student_id, assessments);
  const [newest] = results;
  const isFirst = newest && firstBelowTrack(child, results) === newest;
  return isFirst && !wasBelowTrackBefore(child, newest) ? newest.assessed_on : null;
}

/** Whether a skill check since then held made-up words, or is on another device. */
export function isBlendingCheckedSince(
  child: Pick<Student, 'student_id' | 'skill_checked_at'>,
  date: string,
  checks: readonly SkillCheck[],
): boolean {
  const elsewhere = skillCheckedElsewhereOn(child, checks);
  if (elsewhere && elsewhere >= date) return true;
  // Blending belongs to the usual check of every level.
  const withWords = checks.filter(check => check.planned_subtests.includes('subtest3_blend'));
  return isSkillCheckedSince({ student_id: child.student_id }, date, withWords);
}

/** Whether somebody suspected a gap in the child, and no skill check has looked closer since. */
export function hasOpenGap(
  child: Pick<Student, 'student_id' | 'skill_checked_at'>,
  notes: readonly LiveObservation[],
  checks: readonly SkillCheck[],
): boolean {
  return notes.some(
    ({ student_id, signal_type, recorded_at }) =>
      student_id === child.student_id &&
      signal_type === 'SUSPECTED_GAP' &&
      !isSkillCheckedSince(child, localDateOf(recorded_at) ?? recorded_at, checks),
  );
}

export function isSkillCheckedSince(
  child: Pick<Student, 'student_id' | 'skill_checked_at'>,
  date: string,
  checks: readonly SkillCheck[],
): boolean {
  const days = checks
    .filter(check => check.student_id === child.student_id && isSkillCheckResult(check))
    .map(check => check.assessed_on);
  const knownDay = child.skill_checked_at && localDateOf(child.skill_checked_at);
  return [...days, knownDay].some(day => day && day >= date);
}

/** The day of the child's latest skill check when only another device has that check. */
export function skillCheckedElsewhereOn(
  { student_id, skill_checked_at }: Pick<Student, 'student_id' | 'skill_checked_at'>,
  checks: readonly SkillCheck[],
): string | null {
  const day = skill_checked_at ? localDateOf(skill_checked_at) : null;
  return day && !isSkillCheckedSince({ student_id }, day, checks) ? day : null;
}
