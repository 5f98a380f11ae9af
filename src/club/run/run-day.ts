import type { RunRecords } from '../../data/club/run-records.ts';
import type { SessionTimeline } from '../../rules/club/run/session-timeline.ts';
import { adultCount, resolveAdults } from '../../rules/course/plan/classes/plan-classes.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { SEATS, type Seat } from '../../rules/model/club-constants.ts';
import { seatWithName } from '../../rules/model/seats.ts';

/** The session that is run, with all that the parts of the page work from. */
export interface RunDay {
  readonly config: ClubConfig;
  readonly records: RunRecords;
  readonly session: ClassSession;
  readonly timeline: SessionTimeline;
}

/** "A1 · Ngozi"; with `ownSeat`, the reader's own seat ends in " (you)". */
export function seatName(day: RunDay, seat: Seat, ownSeat: Seat | null = null): string {
  const name = seatWithName(seat, adultIn(day, seat)?.display_name);
  return seat === ownSeat ? `${name} (you)` : name;
}

/** Where the plan puts this adult today, else the seat that is usually theirs. */
export function seatOf(day: RunDay, teacherId: string): Seat | null {
  return SEATS.find(seat => adultIn(day, seat)?.teacher_id === teacherId) ?? null;
}

/** On a day without A3. Until somebody chooses the adults, it is a day for two. */
export function adultsWithoutA3({ records, timeline: { plan } }: RunDay): number {
  return plan?.adults ? adultCount(plan, records.teachers) : 2;
}

function adultIn({ records: { teachers }, timeline: { plan } }: RunDay, seat: Seat) {
  const seated = resolveAdults(plan ?? {}, teachers);
  if (seated[seat] === null) return undefined;
  const chosen = teachers.find(({ teacher_id }) => teacher_id === seated[seat]);
  if (chosen) return chosen;
  // A plan from another device names the profiles of that device.
  const isFree = (id: string) => !Object.values(seated).includes(id);
  return teachers.find(teacher => teacher.seat === seat && isFree(teacher.teacher_id));
}
