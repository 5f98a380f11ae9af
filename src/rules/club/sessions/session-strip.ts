import { PLAN_STATUS_LABELS } from '../../assessment/big/assessment-windows.ts';
import { resolveAdults } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import { seatLabel } from '../../model/seats.ts';
import { sessionLabel } from '../../model/session-label.ts';
import type { Student } from '../../model/student.ts';
import { adultsOfSession, isPlannedElsewhere } from './session-adults.ts';
import { type PlanStatus, planStatusOf } from './session-days.ts';

interface Teacher {
  readonly teacher_id: string;
  readonly display_name: string;
  readonly seat: Seat | null;
}

export interface SeatAdult {
  seat: string;
  name: string | null;
  /** The plan leaves the seat empty on purpose. */
  not_here: boolean;
  /** Somebody whose profile is on another device. */
  elsewhere: boolean;
  /** Nobody yet, and this device is the one to say so. */
  open: boolean;
}

export function seatAdults(
  session: Pick<ClassSession, 'club_plan' | 'teacher_roles'>,
  teachers: readonly Teacher[],
): SeatAdult[] {
  const plan: Pick<LessonPlan, 'adults'> = session.club_plan ?? {};
  const adults = resolveAdults(plan, adultsOfSession(session, teachers));
  const isAsked = !isPlannedElsewhere(session, teachers);
  return SEATS.map(seat => {
    const id = adults[seat];
    const name = teachers.find(({ teacher_id }) => teacher_id === id)?.display_name ?? null;
    const not_here = plan.adults?.[seat] === null;
    return {
      seat: seatLabel(seat),
      name,
      not_here,
      elsewhere: id !== null && name === null,
      open: id === null && !not_here && isAsked,
    };
  });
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
}): NextSessionStrip | null {
  const { next, teachers, students } = input;
  if (!next) return null;
  const status = planStatusOf(next);
  return {
    class_session_id: next.class_session_id,
    label: sessionLabel(next),
    status,
    status_text: PLAN_STATUS_LABELS[status],
    adults: seatAdults(next, teachers),
    expected: students.filter(child => child.active).length,
  };
}
