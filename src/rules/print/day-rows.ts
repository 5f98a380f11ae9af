import { minutesOfPart, nameOfPart, type PartsDay, taskInPart } from '../club/run/part-tasks.ts';
import type { ScriptRow } from '../course/run/adult-scripts.ts';
import type { Seat } from '../model/club-constants.ts';

/** What an adult does in a part that is no screen of a lesson: tests, a break, a second game. */
export interface TaskRow {
  readonly minutes: string;
  readonly name: string;
  readonly doing: string;
}

/** All parts of a session in its order. `rows` are those of its lesson, each screen once. */
export function dayRows(
  rows: readonly ScriptRow[],
  day: PartsDay,
  seat: Seat,
): (ScriptRow | TaskRow)[] {
  return day.timeline.pacing.segments.map((segment, index) => {
    const minutes = minutesOfPart(segment);
    return (
      rows.find(row => row.minutes === minutes) ?? {
        minutes,
        name: nameOfPart(day, index),
        doing: taskInPart(day, segment, seat),
      }
    );
  });
}
