import { newId } from '../../../base/ids.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import type { Student } from '../../../rules/model/student.ts';
import { childNo } from '../demo-children.ts';
import { NO_STAMPS } from '../demo-club.ts';

export type DemoWeek = 3 | 4;

/** The club that the records of the last two weeks belong to. */
export interface DemoSetting {
  readonly cohort_id: string;
  readonly device_id: string;
  readonly students: readonly Student[];
  readonly saturday: Readonly<Record<DemoWeek, ClassSession>>;
  readonly teachers: Readonly<Record<Seat, string>>;
}

/** A time of day, as 10:31:00, on the week's Saturday. */
export function onSaturday({ saturday }: DemoSetting, week: DemoWeek, clock: string): string {
  return `${saturday[week].session_date}T${clock}.000Z`;
}

/** What every record about a child begins with. Takes the next id. */
export function recordOfChild({ cohort_id, students }: DemoSetting, child: number, at: string) {
  const { student_id } = childNo(students, child);
  return { id: newId(new Date(at)), cohort_id, student_id, ...NO_STAMPS };
}
