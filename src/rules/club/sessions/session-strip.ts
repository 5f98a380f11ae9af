import { PLAN_STATUS_LABELS } from '../../assessment/big/assessment-windows.ts';
import type { LessonPlan, PlanAdults } from '../../course/plan/lesson-plan.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat, type StaffMode } from '../../model/club-constants.ts';
import { seatLabel } from '../../model/seats.ts';
import { sessionLabel } from '../../model/session-label.ts';
import type { Student } from '../../model/student.ts';
import { adultName, isPlannedElsewhere, seatedAdults, seatsLeftEmpty } from './session-adults.ts';
import { type PlanStatus, planStatusOf } from './session-days.ts';

interface Teacher {
  readonly teacher_id: string;
  readonly display_name: string;
  readonly seat: Seat | null;
}

export interface SeatAdult {
  seat: string;
  teacher_id: string | null;
  name: string | null;
  /** The plan leaves the seat empty on purpose, or the club is run by two adults. */
  not_here: boolean;
  /** Somebody whose name only another device knows. */
  elsewhere: boolean;
  /** Nobody yet, and this device is the one to say so. */
  open: boolean;
}

/**
 * `usual` is how many adults new plans start with, and `left` the seats that they leave empty. After a restore all
 * adults of the older sessions seem to be of another device, but that one is lost.
 */
export function seatAdults(
  session: Pick<ClassSession, 'club_plan' | 'teacher_roles' | 'adult_names'>,
  teachers: readonly Teacher[],
  usual: StaffMode = '3_ADULTS',
  isRestored = false,
  left: PlanAdults | null = null,
): SeatAdult[] {
  const plan: Partial<Pick<LessonPlan, 'adults' | 'staff_mode'>> = session.club_plan ?? {
    staff_mode: usual,
    ...(left && { adults: left }),
  };
  const adults = seatedAdults(plan, session, teachers);
  const isAsked = isRestored || !isPlannedElsewhere(session, teachers);
  const isForTwo = usual === '2_ADULTS' && plan.staff_mode !== '3_ADULTS';
  const spare = isForTwo ? SEATS.filter(seat => adults[seat] === null).at(-1) : null;
  return SEATS.map(seat => {
    const id = adults[seat];
    const name = id && adultName(id, session, teachers);
    const not_here = plan.adults?.[seat] === null || seat === spare;
    return {
      seat: seatLabel(seat),
      teacher_id: id,
      name,
      not_here,
      elsewhere: id !== null && name === null,
      open: id === null && !not_here && isAsked,
    };
  });
}

/** `A1 Ngozi · A2 Chidi` */
export function namedAdultsText(rows: readonly SeatAdult[]): string {
  return rows
    .filter(({ name }) => name)
    .map(({ seat, name }) => `${seat} ${name}`)
    .join(' · ');
}

/** The seats that still need an adult. */
export function unsetSeats(rows: readonly SeatAdult[]): SeatAdult[] {
  return rows.filter(({ open }) => open);
}

export interface NextSessionStrip {
  class_session_id: string;
  label: string;
  status: PlanStatus;
  status_text: string;
  adults: SeatAdult[];
  expected: number;
}

export function nextSessionStrip(input: {
  next: ClassSession | null | undefined;
  teachers: readonly Teacher[];
  students: readonly Student[];
  staffMode?: StaffMode;
  isRestored?: boolean;
  sessions?: readonly ClassSession[];
}): NextSessionStrip | null {
  const { next, teachers, students, staffMode, isRestored, sessions = [] } = input;
  if (!next) return null;
  const status = planStatusOf(next);
  const left = seatsLeftEmpty(next, sessions);
  return {
    class_session_id: next.class_session_id,
    label: sessionLabel(next),
    status,
    status_text: PLAN_STATUS_LABELS[status],
    adults: seatAdults(next, teachers, staffMode, isRestored, left),
    expected: students.filter(child => child.active).length,
  };
}
