import type { WeekMarks } from '../../rules/model/attendance-weeks.ts';
import { keepSealed, keptValue } from '../../store/secrets.ts';
import type { Store } from '../../store/store.ts';

const EARLIER_MARKS = 'earlier_marks';

/**
 * Keeps what a children's list tells of weeks whose sessions stay on the other device. Nothing of a deleted child:
 * the list may be older.
 */
export async function keepEarlierMarks(marks: readonly WeekMarks[], store: Store): Promise<void> {
  const here = new Set((await store.students.list()).map(({ student_id }) => student_id));
  const kept = marks
    .map(week => ({
      ...week,
      attendance_records: week.attendance_records.filter(mark => here.has(mark.student_id)),
    }))
    .filter(week => week.attendance_records.length > 0);
  await keepSealed(store, EARLIER_MARKS, kept);
}

/** Without them a check-in here would count only the weeks absent since the oldest session on this device. */
export async function loadEarlierMarks(store: Store): Promise<WeekMarks[]> {
  try {
    return ((await keptValue(store, EARLIER_MARKS)) as WeekMarks[] | undefined) ?? [];
  } catch (error) {
    // No mark may be lost for it.
    console.error('Could not read the earlier attendance', error);
    return [];
  }
}
