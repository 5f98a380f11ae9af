/*
 * Builds the summary of the next session: its label, its plan status, who sits where and how many
 * children are expected. The seats are worked out from the session's plan, the teachers and the
 * staff mode, and the strip carries them as rows. The same rows can then be turned into a line of
 * names or filtered for seats that still need somebody.
 */
import { PLAN_STATUS_LABELS } from '../../assessment/big/assessment-windows.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type StaffMode, seatsForStaffMode } from '../../model/club-constants.ts';
import { seatLabel } from '../../model/seats.ts';
import { sessionLabel } from '../../model/session-label.ts';
import type { Student } from '../../model/student.ts';
import { type Adult, adultIn, staffModeOf } from './session-adults.ts';
import { type PlanStatus, planStatusOf } from './session-days.ts';

export interface SeatAdult {
  seat: string;
  name: string | null;
  /** The plan leaves the seat empty on purpose, or the day is for two adults. */
  not_here: boolean;
}

/** `usual` is the number of adults until the session has a plan. */
export function seatAdults(
  session: ClassSession,
  teachers: readonly Adult[],
  usual: StaffMode,
): SeatAdult[] {
  // The usual mode is only the fallback for `staffModeOf`; a plan with its own mode decides which
  // seats are asked for.
  const asked = seatsForStaffMode(staffModeOf(session, usual));
  return SEATS.map(seat => {
    const name = adultIn(session, seat, teachers)?.name ?? null;
    // Only a stored null means empty on purpose. A missing plan, or a plan without an entry for
    // the seat, gives undefined and leaves the seat open if the day asks for it.
    const isLeftEmpty = session.club_plan?.adults?.[seat] === null || !asked.includes(seat);
    // A name wins over both reasons: an adult who is named for the third seat on a day for two is
    // shown there, with `not_here` false.
    return { seat: seatLabel(seat), name, not_here: name === null && isLeftEmpty };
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
  return rows.filter(({ name, not_here }) => !name && !not_here);
}

export interface NextSessionStrip {
  class_session_id: string;
  label: string;
  status: PlanStatus;
  status_text: string;
  adults: SeatAdult[];
  /**
   * Counts the active children, whatever the attendance marks of the session say.
   */
  expected: number;
}

export function nextSessionStrip(input: {
  next: ClassSession | null | undefined;
  teachers: readonly Adult[];
  students: readonly Student[];
  staffMode: StaffMode;
}): NextSessionStrip | null {
  const { next, teachers, students, staffMode } = input;
  // No next session gives no strip at all, so callers have to handle null before they read the
  // seats.
  if (!next) return null;
  const status = planStatusOf(next);
  return {
    class_session_id: next.class_session_id,
    label: sessionLabel(next),
    status,
    status_text: PLAN_STATUS_LABELS[status],
    adults: seatAdults(next, teachers, staffMode),
    expected: students.filter(child => child.active).length,
  };
}
