import { minutesOfPart, nameOfPart, type PartsDay, taskInPart } from '../club/run/part-tasks.ts';
import { seatName } from '../club/sessions/session-adults.ts';
import type { ScriptAdult } from '../course/lesson/lesson-script.ts';
import type { ScriptRow } from '../course/run/adult-scripts.ts';
import { adultOfSeat } from '../course/run/script-adults.ts';
import { type Seat, seatsForStaffMode } from '../model/club-constants.ts';
import { sessionLabel } from '../model/session-label.ts';

/** What one adult does in a session without a lesson: each part of the day in a line. */
export interface TaskCard {
  readonly adult: ScriptAdult;
  /** `A2 · Sani · Sat 6 Feb 2027 · 10:00` */
  readonly owner: string;
  readonly rows: readonly TaskRow[];
}

export interface TaskRow {
  readonly minutes: string;
  readonly name: string;
  readonly doing: string;
}

/** One card for each chosen adult who is there that day. */
export function taskCards(day: PartsDay, chosen: readonly ScriptAdult[]): TaskCard[] {
  return seatsForStaffMode(day.timeline.staff_mode).flatMap((seat): TaskCard[] => {
    const adult = adultOfSeat(seat);
    if (!adult || !chosen.includes(adult)) return [];
    return [{ adult, owner: ownerOfCard(day, seat), rows: taskRows(day, seat) }];
  });
}

/**
 * The rows count their minutes from the start: without a device only the card can say when that is. Nobody has
 * chosen the time of a ready-made plan.
 */
export function ownerOfCard({ session, records, timeline }: PartsDay, seat: Seat): string {
  const start = session.club_plan && timeline.plan?.start_clock;
  const name = seatName(session, seat, records.teachers);
  return [name, sessionLabel(session), ...(start ? [start] : [])].join(' · ');
}

/**
 * A lesson has rows for its own screens, each of them once. Between them come the adult's tasks in all other
 * parts of the session: tests, a break, a second game.
 */
export function withOtherParts(
  rows: readonly ScriptRow[],
  day: PartsDay,
  seat: Seat,
): (ScriptRow | TaskRow)[] {
  return taskRows(day, seat).map(
    task => rows.find(({ minutes }) => minutes === task.minutes) ?? task,
  );
}

function taskRows(day: PartsDay, seat: Seat): TaskRow[] {
  return day.timeline.pacing.segments.map((segment, index) => ({
    minutes: minutesOfPart(segment),
    name: nameOfPart(day, index),
    // Each adult has a card, also where one adult has both.
    doing: taskInPart({ ...day, isAlone: false }, segment, seat),
  }));
}
