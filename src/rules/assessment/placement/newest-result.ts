import { localDateOf } from '../../../base/dates.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from './assessment-record.ts';
import { finishedAt, isRealAssessment } from './latest-results.ts';

/**
 * False where a child's level came from a result on another device and nothing here is newer: a
 * children's list brings levels without their results.
 */
export function hasNewestResult(child: Student, assessments: readonly Assessment[]): boolean {
  const results = assessments.filter(record => isRealAssessment(record) && record.computed_result);
  if (isFromRemoved(child.last_assessed_at, assessments)) return true;
  if (!lastAssessedOn(child)) return results.length > 0;
  return results.some(result => isAsNew(result, child));
}

/** Until then a level stands: children are placed again in turn, about every four weeks. */
const LEVEL_STANDS_WEEKS = 4;

export const isLongAgo = (days: number) => days >= 7 * LEVEL_STANDS_WEEKS;

type LastAssessed = Pick<Student, 'last_assessed_at' | 'last_sheet'>;

/** The day on which the child was read to last, on whichever device. */
export function lastAssessedOn({ last_assessed_at: at, last_sheet }: LastAssessed): string | null {
  if (!at) return null;
  return last_sheet?.at === at ? last_sheet.assessed_on : localDateOf(at);
}

function isAsNew(result: Assessment, child: LastAssessed): boolean {
  const since = Date.parse(finishedAt(result)) - Date.parse(child.last_assessed_at ?? '');
  // A sheet is finished when it is typed in, which may be weeks after its day.
  const isOldSheet =
    result.source === 'PAPER' && result.assessed_on < (lastAssessedOn(child) ?? '');
  return since === 0 || (since > 0 && !isOldSheet);
}

/** Whether the child was assessed again since: a level set in this result would take it back to what it was. */
export function hasLaterResult(child: LastAssessed, record: Assessment): boolean {
  return Boolean(child.last_assessed_at) && !isAsNew(record, child);
}

/**
 * The day of a child's newest result when another device holds that result. Who was assessed, and when, is
 * so the same on every device that has the children's list.
 */
export function assessedElsewhereOn(child: Student, own: readonly Assessment[]): string | null {
  const at = child.last_assessed_at;
  // On the device that ran it, which has a year of results to go through, that settles it.
  if (!at || own.some(record => finishedAt(record) === at)) return null;
  return hasNewestResult(child, own) ? null : lastAssessedOn(child);
}

/** Whether what a child took over at this time came from a result that was another child's. */
export function isFromRemoved(time: string | null, own: readonly Assessment[]): boolean {
  return own.some(record => record.status === 'ABANDONED' && finishedAt(record) === time);
}
