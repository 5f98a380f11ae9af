import { PLAN_STATUS_LABELS } from '../../assessment/big/assessment-windows.ts';
import { resolveAdults } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import { seatLabel } from '../../model/seats.ts';
import { sessionLabel } from '../../model/session-label.ts';
import type { Student } from '../../model/student.ts';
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
}

export function seatAdults(
  plan: Pick<LessonPlan, 'adults'> | null | undefined,
  teachers: readonly Teacher[],
): SeatAdult[] {
  const adults = resolveAdults(plan ?? {}, teachers);
  return SEATS.map(seat => ({
    seat: seatLabel(seat),
    name: teachers.find(({ teacher_id }) => teacher_id === adults[seat])?.display_name ?? null,
    not_here: plan?.adults?.[seat] === null,
  }));
}

/** The seats that still need an adult. */
export function unsetSeats(rows: readonly SeatAdult[]): SeatAdult[] {
  return rows.filter(({ name, not_here }) => !name && !not_here);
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
    adults: seatAdults(next.club_plan, teachers),
    expected: students.filter(child => child.active).length,
  };
}
