import { dayNumberOf, formatDate } from '../../../base/dates.ts';
import type { Student } from '../../model/student.ts';
import { isWaveRead } from '../big/open-wave-run.ts';
import type { Assessment } from './assessment-record.ts';
import { isLongAgo } from './newest-result.ts';
import { begunOn } from './open-since.ts';

/** Whether an open run was begun so long ago that its first parts no longer tell what the child reads on that day. */
export function isLeftTooLong(run: Assessment, date: string): boolean {
  if (run.status !== 'IN_PROGRESS' || isWaveRead(run)) return false;
  return isLongAgo(dayNumberOf(date) - dayNumberOf(dayBegun(run)));
}

/** Such runs end when the child is assessed again, and it then knows their form. */
export function withLeftOffEnded(runs: readonly Assessment[], date: string): Assessment[] {
  return runs.map(run => (isLeftTooLong(run, date) ? { ...run, status: 'ABANDONED' } : run));
}

/** What an adult reads who looks for such a run; null once the child was assessed again. */
export function leftOffNote(
  { last_assessed_at }: Pick<Student, 'last_assessed_at'>,
  own: readonly Assessment[],
  date: string,
): string | null {
  const left = own.find(run => isLeftTooLong(run, date));
  if (!left) return null;
  const isLater = (time: string | null) => time !== null && time > left.started_at;
  if (isLater(last_assessed_at) || own.some(run => isLater(run.started_at))) return null;
  return leftOffText(left);
}

export function leftOffText(left: Assessment): string {
  const day = formatDate(dayBegun(left));
  return `The assessment of ${day} was begun too long ago to go on with it. Start anew.`;
}

function dayBegun(run: Assessment): string {
  const begun = begunOn(run) ?? run.assessed_on;
  // Nobody goes on with one that old: its start was stamped by a clock that was behind.
  const isByClockBehind = isLongAgo(dayNumberOf(run.assessed_on) - dayNumberOf(begun));
  return isByClockBehind ? run.assessed_on : begun;
}
