import type { RunRecords } from '../../data/club/run-records.ts';
import type { SessionTimeline } from '../../rules/club/run/session-timeline.ts';
import {
  adultName,
  countWithoutA3,
  knownSeats,
  seatedAdults,
} from '../../rules/club/sessions/session-adults.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { SEATS, type Seat, seatsForStaffMode } from '../../rules/model/club-constants.ts';
import { seatWithName } from '../../rules/model/seats.ts';

/** The session that is run, with all that the parts of the page work from. */
export interface RunDay {
  readonly config: ClubConfig;
  readonly records: RunRecords;
  readonly session: ClassSession;
  readonly timeline: SessionTimeline;
}

/** The seats with tasks of their own today; one adult alone has those of all. */
export function taskSeats(day: RunDay): readonly Seat[] {
  const seats = seatsForStaffMode(day.timeline.staff_mode);
  const takers = seats.map(seat => takerOf(day, seat));
  return seats.filter((_, i) => takers.indexOf(takers[i]!) === i);
}

/**
 * Who has the tasks of a seat: on a day for two A3 takes those of an empty one, and one adult alone
 * takes all.
 */
export function takerOf(day: RunDay, seat: Seat): Seat {
  const known = knownIn(day);
  if (day.timeline.staff_mode !== '2_ADULTS' || known.includes(seat)) return seat;
  if (known.includes('T3')) return 'T3';
  return adultsWithoutA3(day) === 1 ? known[0]! : seat;
}

/** "A1 · Ngozi"; with `ownSeat`, the reader's own seat ends in " (you)". */
export function seatName(day: RunDay, seat: Seat, ownSeat: Seat | null = null): string {
  const name = seatWithName(takerOf(day, seat), adultIn(day, seat)?.display_name);
  const isOwn = ownSeat !== null && takerOf(day, seat) === takerOf(day, ownSeat);
  return isOwn ? `${name} (you)` : name;
}

/** Where the plan puts this adult today, else the seat that is usually theirs. */
export function seatOf(day: RunDay, teacherId: string): Seat | null {
  return SEATS.find(seat => adultIn(day, seat)?.teacher_id === teacherId) ?? null;
}

export function adultsWithoutA3({ records, session, timeline: { plan } }: RunDay): number {
  return countWithoutA3(plan ?? {}, session, records.teachers);
}

function adultIn(day: RunDay, taskSeat: Seat) {
  const { teachers } = day.records;
  const seated = seatedIn(day);
  const seat = takerOf(day, taskSeat);
  const teacher_id = seated[seat];
  if (teacher_id === null) return undefined;
  const display_name = adultName(teacher_id, day.session, teachers);
  if (display_name !== null) return { teacher_id, display_name };
  // Another device made the session with an older version: only the seat tells who it may be.
  const isFree = (id: string) => !Object.values(seated).includes(id);
  return teachers.find(teacher => teacher.seat === seat && isFree(teacher.teacher_id));
}

function knownIn({ records, session, timeline: { plan } }: RunDay) {
  return knownSeats(plan ?? {}, session, records.teachers);
}

function seatedIn({ records, session, timeline: { plan } }: RunDay) {
  return seatedAdults(plan ?? {}, session, records.teachers);
}
