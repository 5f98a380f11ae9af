import { presentIds } from '../../model/attendance-weeks.ts';
import type { BaselineWave, ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { assessedInWeek } from '../big/reassessment-tiers.ts';
import { inCodeOrder } from '../big/round-status.ts';
import type { Assessment } from '../placement/assessment-record.ts';

// In week 1 every child is assessed. `wave` is the half of that session, not a big-assessment round.

/** A share of the children for one adult in one half of the session. */
export interface SlotWeight {
  wave: 1 | 2;
  seat: Seat;
  weight: number;
}

export interface BaselineSlot extends SlotWeight {
  student_ids: string[];
}

export const BASELINE_SLOT_WEIGHTS: readonly SlotWeight[] = [
  { wave: 1, seat: 'T1', weight: 10 },
  { wave: 1, seat: 'T2', weight: 10 },
  { wave: 2, seat: 'T2', weight: 8 },
  { wave: 2, seat: 'T3', weight: 7 },
];

/**
 * Of two, one assesses while the other is with the class; then they change places. Without A1 it is A3 who begins:
 * they have the tasks of the empty seat.
 */
export function baselineSlotWeights(seats: readonly Seat[]): readonly SlotWeight[] {
  const [first, second = first] = seats.includes('T1') ? seats : [...seats].reverse();
  if (!first || !second || seats.length > 2) return BASELINE_SLOT_WEIGHTS;
  return [
    { wave: 1, seat: first, weight: 1 },
    { wave: 2, seat: second, weight: 1 },
  ];
}

interface Waiting {
  /** The children who are present. */
  readonly students: readonly Student[];
  readonly assessments: readonly Assessment[];
  readonly week: number;
  /** In that week: then children whom another device has assessed don't wait either. */
  readonly date?: string;
  readonly beside?: DeviceBeside | undefined;
}

/** This device, where another one makes the lists, with the seats of its own adults. */
export interface DeviceBeside {
  readonly deviceId: string;
  readonly seats: readonly Seat[];
}

/** Shares the children who are present and not yet assessed among the adults. */
export function baselineSlots(
  input: Waiting & { readonly slots?: readonly SlotWeight[] },
): BaselineSlot[] {
  const { slots = BASELINE_SLOT_WEIGHTS } = input;
  const ids = waitingIds(input);
  const sizes = largestRemainderSplit(
    ids.length,
    slots.map(slot => slot.weight),
  );
  return slots.map((slot, i) => ({ ...slot, student_ids: ids.splice(0, sizes[i]) }));
}

/**
 * Gives whoever came after the lists were made a place at the end of the one that is shortest for its
 * weight; in the second half, of that half's. Nobody changes lists. The very same lists when all who wait are on one.
 * A child who was added on a device beside the others is on no other adult's: only that device knows it.
 */
export function withLatecomers(
  lists: readonly BaselineWave[],
  input: Waiting,
  isSecondHalf: boolean,
): readonly BaselineWave[] {
  const { students, beside } = input;
  const isOnNone = (id: string) => baselineListOf(lists, id) < 0;
  const late = waitingIds(input).filter(isOnNone);
  const seatsFor = (id: string) => {
    const child = students.find(({ student_id }) => student_id === id)!;
    return beside && child.updated_by_device === beside.deviceId ? beside.seats : SEATS;
  };
  return late.reduce((before, id) => {
    const list = shortestList(before, seatsFor(id), isSecondHalf);
    return list < 0 ? before : moveToBaselineList(before, id, list);
  }, lists);
}

/**
 * The lists once an adult has left or joined. Those who stay keep their children, as their phones may still hold the
 * old lists: a child on two is tested twice. Only to a new adult (`hasNewAdult`) do they give what is beyond their
 * share, from the end of their list.
 */
export function withOtherAdults(
  lists: readonly BaselineWave[],
  input: Waiting & { readonly slots: readonly SlotWeight[] },
  { hasNewAdult, isSecondHalf }: { hasNewAdult: boolean; isSecondHalf: boolean },
): readonly BaselineWave[] {
  const waiting = new Set(waitingIds(input));
  const kept = baselineSlots(input).map(({ wave, seat, student_ids: share }) => {
    const own = baselineQueueIds(lists.filter(list => list.seat === seat));
    const student_ids = own
      .filter(id => waiting.has(id))
      .slice(0, hasNewAdult ? share.length : undefined);
    for (const id of student_ids) waiting.delete(id);
    return { wave, seat, student_ids };
  });
  return withLatecomers(kept, input, isSecondHalf);
}

/** -1 where none of the seats has a list. */
function shortestList(
  lists: readonly BaselineWave[],
  seats: readonly Seat[],
  isSecondHalf: boolean,
): number {
  const weights = baselineSlotWeights([...new Set(lists.map(({ seat }) => seat))]);
  const weightOf = ({ wave, seat }: BaselineWave) =>
    weights.find(slot => slot.wave === wave && slot.seat === seat)?.weight ?? 1;
  const loadOf = (list: BaselineWave) => (list.student_ids.length + 1) / weightOf(list);
  const ofSeats = lists.filter(({ seat }) => seats.includes(seat));
  const ofHalf = ofSeats.filter(({ wave }) => wave === 2 || !isSecondHalf);
  const open = ofHalf.length > 0 ? ofHalf : ofSeats;
  const loads = open.map(loadOf);
  return lists.indexOf(open[loads.indexOf(Math.min(...loads))]!);
}

function waitingIds({ students, assessments, week, date }: Waiting): string[] {
  const done = assessedInWeek(assessments, week, date ? { students, date } : undefined);
  const waiting = students.filter(child => child.active && !done.has(child.student_id));
  return inCodeOrder(waiting).map(child => child.student_id);
}

/** Whole shares that add up to the total; what is left over goes to the largest remainders. */
export function largestRemainderSplit(total: number, weights: readonly number[]): number[] {
  const sum = weights.reduce((before, weight) => before + weight, 0);
  if (weights.some(weight => weight < 0) || !(sum > 0)) {
    throw new RangeError('weights must be >= 0 with a positive sum');
  }
  const shares = weights.map(weight => Math.floor((total * weight) / sum));
  const remainderOf = (i: number) => (total * weights[i]!) % sum;
  const leftOver = total - shares.reduce((before, share) => before + share, 0);
  const byRemainder = [...weights.keys()].sort((a, b) => remainderOf(b) - remainderOf(a));
  for (const i of byRemainder.slice(0, leftOver)) shares[i]!++;
  return shares;
}

/** The ids of those who were checked in at a session of week 1. */
export function cameInWeek1(sessions: readonly ClassSession[]): Set<string> {
  const ofWeek1 = sessions.filter(session => session.week_number === 1);
  return new Set(ofWeek1.flatMap(session => [...presentIds(session)]));
}

/** Children who came in week 1 and went home without their assessment, in learner-code order. */
export function baselineCandidates(
  children: readonly Student[],
  sessions: readonly ClassSession[],
  assessments: readonly Assessment[],
): Student[] {
  const ofWeek1 = sessions.filter(session => session.week_number === 1);
  const date = ofWeek1[0]?.session_date;
  const done = assessedInWeek(assessments, 1, date ? { students: children, date } : undefined);
  const present = cameInWeek1(sessions);
  return inCodeOrder(
    children.filter(
      ({ active, student_id }) => active && present.has(student_id) && !done.has(student_id),
    ),
  );
}

/** The lists as the class session keeps them. */
export function baselineWavesOf(slots: readonly BaselineWave[]): BaselineWave[] {
  return slots.map(({ wave, seat, student_ids }) => ({
    wave,
    seat,
    student_ids: [...student_ids],
  }));
}

export function baselineQueueIds(lists: readonly BaselineWave[]): string[] {
  return [...new Set(lists.flatMap(list => list.student_ids))];
}

/** -1 for a child who is on no list. */
export function baselineListOf(lists: readonly BaselineWave[], studentId: string): number {
  return lists.findIndex(list => list.student_ids.includes(studentId));
}

/** Puts a child at the end of one list and takes it off all others. */
export function moveToBaselineList(
  lists: readonly BaselineWave[],
  studentId: string,
  listIndex: number,
): BaselineWave[] {
  if (!(listIndex in lists)) throw new RangeError(`no list ${listIndex}`);
  const copies = baselineWavesOf(lists);
  if (baselineListOf(lists, studentId) === listIndex) return copies;
  return copies.map((list, i) => {
    const others = list.student_ids.filter(id => id !== studentId);
    return { ...list, student_ids: i === listIndex ? [...others, studentId] : others };
  });
}
