import { presentIds } from '../../model/attendance-weeks.ts';
import type { BaselineWave, ClassSession } from '../../model/class-session.ts';
import type { Seat, StaffMode } from '../../model/club-constants.ts';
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

/** Of two adults, A1 assesses in the first half while A2 is with the class; then they change places. */
export function baselineSlotWeights(staffMode: StaffMode): readonly SlotWeight[] {
  if (staffMode === '3_ADULTS') return BASELINE_SLOT_WEIGHTS;
  return [
    { wave: 1, seat: 'T1', weight: 1 },
    { wave: 2, seat: 'T2', weight: 1 },
  ];
}

interface Waiting {
  /** The children who are present. */
  readonly students: readonly Student[];
  readonly assessments: readonly Assessment[];
  readonly week: number;
  /** In that week: then children whom another device has assessed don't wait either. */
  readonly date?: string;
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

/** Puts whoever came after the lists were made on the shortest one. The very same lists when nobody did. */
export function withLatecomers(
  lists: readonly BaselineWave[],
  input: Waiting,
): readonly BaselineWave[] {
  const late = waitingIds(input).filter(id => baselineListOf(lists, id) < 0);
  return late.reduce((before, id) => moveToBaselineList(before, id, shortestList(before)), lists);
}

/** Of equal ones the last: who comes late may have missed the first half. */
function shortestList(lists: readonly BaselineWave[]): number {
  const lengths = lists.map(list => list.student_ids.length);
  return lengths.lastIndexOf(Math.min(...lengths));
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

/** Children who came in week 1 and went home without their assessment, in learner-code order. */
export function baselineCandidates(
  children: readonly Student[],
  sessions: readonly ClassSession[],
  assessments: readonly Assessment[],
): Student[] {
  const ofWeek1 = sessions.filter(session => session.week_number === 1);
  const date = ofWeek1[0]?.session_date;
  const done = assessedInWeek(assessments, 1, date ? { students: children, date } : undefined);
  const present = new Set(ofWeek1.flatMap(session => [...presentIds(session)]));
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
