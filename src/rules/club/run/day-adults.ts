import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat, seatsForStaffMode } from '../../model/club-constants.ts';
import { seatWithName } from '../../model/seats.ts';
import { adultName, countWithoutA3, knownSeats, seatedAdults } from '../sessions/session-adults.ts';
import type { SessionTimeline } from './session-timeline.ts';

/** A session, planned or running, and all who may have tasks in it. */
export interface AdultsDay {
  readonly records: { readonly teachers: readonly Adult[] };
  readonly session: ClassSession;
  readonly timeline: Pick<SessionTimeline, 'plan' | 'staff_mode'>;
}

interface Adult {
  readonly teacher_id: string;
  readonly display_name: string;
  readonly seat: Seat | null;
}

/** The seats with tasks of their own today: a single one where an adult is alone. */
export function taskSeats(day: AdultsDay): readonly Seat[] {
  const seats = seatsForStaffMode(day.timeline.staff_mode);
  const takers = seats.map(seat => takerOf(day, seat));
  return seats.filter((_, i) => takers.indexOf(takers[i]!) === i);
}

/**
 * Who has the tasks of a seat: on a day for two A3 takes those of an empty one, and one adult alone
 * stands in for all.
 */
export function takerOf(day: AdultsDay, seat: Seat): Seat {
  const known = knownIn(day);
  if (day.timeline.staff_mode !== '2_ADULTS' || known.includes(seat)) return seat;
  if (known.includes('T3')) return 'T3';
  return adultsWithoutA3(day) === 1 ? known[0]! : seat;
}

/** "A1 · Ngozi"; with `ownSeat`, the reader's own seat ends in " (you)". */
export function seatName(day: AdultsDay, seat: Seat, ownSeat: Seat | null = null): string {
  const name = seatWithName(takerOf(day, seat), adultIn(day, seat)?.display_name);
  const isOwn = ownSeat !== null && takerOf(day, seat) === takerOf(day, ownSeat);
  return isOwn ? `${name} (you)` : name;
}

/** Where the plan puts this adult today, else the seat that is usually theirs. */
export function seatOf(day: AdultsDay, teacherId: string): Seat | null {
  return SEATS.find(seat => adultIn(day, seat)?.teacher_id === teacherId) ?? null;
}

export function adultsWithoutA3({ records, session, timeline: { plan } }: AdultsDay): number {
  return countWithoutA3(plan ?? {}, session, records.teachers);
}

function adultIn(day: AdultsDay, taskSeat: Seat) {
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

function knownIn({ records, session, timeline: { plan } }: AdultsDay) {
  return knownSeats(plan ?? {}, session, records.teachers);
}

function seatedIn({ records, session, timeline: { plan } }: AdultsDay) {
  return seatedAdults(plan ?? {}, session, records.teachers);
}
