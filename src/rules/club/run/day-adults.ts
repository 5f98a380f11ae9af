import { NO_A3_MARKER } from '../../course/plan/staff-note-texts.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat, seatsForStaffMode } from '../../model/club-constants.ts';
import { seatLabel, seatWithName } from '../../model/seats.ts';
import { adultName, countWithoutA3, knownSeats, seatedAdults } from '../sessions/session-adults.ts';
import type { SessionTimeline } from './session-timeline.ts';

/** A session, planned or running, and all who may have tasks in it. */
export interface AdultsDay {
  readonly records: { readonly teachers: readonly Adult[] };
  readonly session: ClassSession;
  readonly timeline: Pick<SessionTimeline, 'plan' | 'staff_mode'> &
    Partial<Pick<SessionTimeline, 'ready'>>;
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

/** On a day for two A1 or A2 may be the one who is missing. */
export function isA3Here(day: AdultsDay): boolean {
  return knownIn(day).includes('T3');
}

/** Which of the script cards, perhaps printed before somebody fell ill, A3 needs on a day for two. */
export function cardOfA3(day: AdultsDay): string | null {
  const seat = taskSeats(day).find(each => each !== 'T3' && takerOf(day, each) === 'T3');
  if (!seat) return null;
  const name = nameIn(day, seat) ?? 'A3';
  return `${name} needs the ${seatLabel(seat)} script card, not the A3 card.`;
}

/** The tasks of a seat in words that are true of whoever has them; some begin with “A2: ”. */
export function asTold(day: AdultsDay, seat: Seat, task: string): string {
  const told = isA3Here(day) ? task.replace(NO_A3_MARKER, ' Also: ') : task;
  return takerOf(day, seat) === 'T3' ? told.replace(/^A2: /, 'A3: ') : told;
}

/** "A1 · Ngozi"; with `ownSeat`, the reader's own seat ends in " (you)". */
export function seatName(day: AdultsDay, seat: Seat, ownSeat: Seat | null = null): string {
  const name = seatWithName(takerOf(day, seat), nameIn(day, seat));
  const isOwn = ownSeat !== null && takerOf(day, seat) === takerOf(day, ownSeat);
  return isOwn ? `${name} (you)` : name;
}

/** The seat whose tasks this adult has today; null for whoever has no seat in the plan. */
export function seatOf(day: AdultsDay, teacherId: string): Seat | null {
  const seated = seatedIn(day);
  return SEATS.find(seat => seated[takerOf(day, seat)] === teacherId) ?? null;
}

/** Whether somebody sits in every seat, so that a fourth adult has none. */
export function isFull(day: AdultsDay): boolean {
  return Object.values(seatedIn(day)).every(id => id !== null);
}

export function adultsWithoutA3(day: AdultsDay): number {
  return countWithoutA3(planOf(day), day.session, day.records.teachers);
}

/** A running session keeps the number of adults that it began with. */
function planOf({ timeline: { plan, ready, staff_mode } }: AdultsDay) {
  return { ...(plan ?? ready), staff_mode };
}

function nameIn(day: AdultsDay, taskSeat: Seat): string | null {
  const teacher_id = seatedIn(day)[takerOf(day, taskSeat)];
  return teacher_id && adultName(teacher_id, day.session, day.records.teachers);
}

function knownIn(day: AdultsDay) {
  return knownSeats(planOf(day), day.session, day.records.teachers);
}

function seatedIn(day: AdultsDay) {
  return seatedAdults(planOf(day), day.session, day.records.teachers);
}
