import type { RunRecords } from '../../data/club/run-records.ts';
import type { SessionTimeline } from '../../rules/club/run/session-timeline.ts';
import { adultsOfSession, knownSeats } from '../../rules/club/sessions/session-adults.ts';
import { resolveAdults } from '../../rules/course/plan/classes/plan-classes.ts';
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

/**
 * On a day without A3. Until somebody chooses the adults, it is a day for two; but the first day's
 * children are shared among those who are known.
 */
export function adultsWithoutA3(day: RunDay): number {
  if (!day.timeline.plan?.adults && day.session.mode !== 'WEEK1_BASELINE') return 2;
  return knownIn(day).length === 1 ? 1 : 2;
}

function adultIn(day: RunDay, taskSeat: Seat) {
  const { teachers } = day.records;
  const seated = seatedIn(day);
  const seat = takerOf(day, taskSeat);
  if (seated[seat] === null) return undefined;
  const chosen = teachers.find(({ teacher_id }) => teacher_id === seated[seat]);
  if (chosen) return chosen;
  // A plan from another device names the profiles of that device.
  const isFree = (id: string) => !Object.values(seated).includes(id);
  return teachers.find(teacher => teacher.seat === seat && isFree(teacher.teacher_id));
}

function knownIn({ records, session, timeline: { plan } }: RunDay) {
  return knownSeats(plan ?? {}, session, records.teachers);
}

function seatedIn({ records, session, timeline: { plan } }: RunDay) {
  return resolveAdults(plan ?? {}, adultsOfSession(session, records.teachers));
}
