import { isCalendarDate } from '../../../base/dates.ts';
import { phonicsPlanOf, sspTargets } from '../../course/words/phonics-weeks.ts';
import type { ClassSession, StationDuty, TeacherRole } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import {
  type DutySeat,
  dayKindOf,
  dutySeatOfWeek,
  weekKindOf,
  weekNumberOf,
} from '../../model/club-weeks.ts';
import { coreGroupOf } from './seat-layouts.ts';

export type SessionDateCode = 'INVALID' | 'BEFORE_WEEK1' | 'DUPLICATE';

/** The date can't be used for a session; nothing was written. */
export class SessionDateError extends Error {
  override name = 'SessionDateError';
  readonly code: SessionDateCode;

  constructor(code: SessionDateCode) {
    super(`The date can’t be used for a session (${code}).`);
    this.code = code;
  }
}

/** Why a date can't be used, or null when it can: a club has one session a day, from week 1 on. */
export function checkSessionDate(
  date: string,
  clubStart: string,
  sessions: readonly ClassSession[],
): SessionDateCode | null {
  if (!isCalendarDate(date)) return 'INVALID';
  if (weekNumberOf(date, clubStart) < 1) return 'BEFORE_WEEK1';
  return sessions.some(session => session.session_date === date) ? 'DUPLICATE' : null;
}

/** Who assesses in a week: its first session decides for all its sessions, else the rotation. */
export function weekDutySeat(week: number, sessions: readonly ClassSession[]): DutySeat {
  const first = sessions.find(session => session.week_number === week);
  const chosen =
    first?.mode === 'ROUTINE'
      ? SEATS.find(seat => first.teacher_roles[seat].station_duty === 'ASSESSOR')
      : undefined;
  const rotation = dutySeatOfWeek(week);
  if (!chosen || rotation.kind === 'BASELINE' || rotation.seat === chosen) return rotation;
  return { kind: 'SINGLE', seat: chosen, overridden: true };
}

export interface NewSessionInput {
  class_session_id: string;
  cohort: Pick<Cohort, 'cohort_id' | 'start_date' | 'config'>;
  session_date: string;
  /** Who assesses; the rotation of the week when missing. Week 1 has two assessors anyway. */
  duty_seat?: Seat | null;
  seat_teachers?: Partial<Record<Seat, string>>;
  now: string;
  device_id: string;
}

export function newClassSession(input: NewSessionInput): ClassSession {
  const { cohort, session_date, now } = input;
  const week = weekNumberOf(session_date, cohort.start_date);
  if (week < 1) throw new RangeError(`session date is before week 1: ${session_date}`);
  const rotation = dutySeatOfWeek(week);
  const dutySeat = rotation.kind === 'SINGLE' ? (input.duty_seat ?? rotation.seat) : null;
  return {
    class_session_id: input.class_session_id,
    cohort_id: cohort.cohort_id,
    week_number: week,
    session_date,
    day_kind: dayKindOf(session_date),
    mode: weekKindOf(week),
    grouping_layout: 'STANDARD_3_GROUPS',
    teacher_roles: teacherRoles(dutySeat, input.seat_teachers ?? {}),
    ...sspTargets(phonicsPlanOf(cohort.config), week),
    scheduled_assessment_queue: [],
    spotlight_contrast_tags: [],
    attendance_records: [],
    created_at: now,
    updated_at: now,
    updated_by_device: input.device_id,
  };
}

/** A session whose week number may have changed since it was made, with that week's kind, sounds and duties. */
export function asPlannedInWeek(session: ClassSession, config: Cohort['config']): ClassSession {
  const { week_number: week, teacher_roles: roles } = session;
  const duty = dutySeatOfWeek(week);
  const duties = dutiesOf(duty.kind === 'SINGLE' ? duty.seat : null);
  const role = (seat: Seat): TeacherRole => ({ ...roles[seat], station_duty: duties[seat] });
  return {
    ...session,
    mode: weekKindOf(week),
    teacher_roles: { T1: role('T1'), T2: role('T2'), T3: role('T3') },
    ...sspTargets(phonicsPlanOf(config), week),
  };
}

function teacherRoles(
  dutySeat: Seat | null,
  teachers: Partial<Record<Seat, string>>,
): Record<Seat, TeacherRole> {
  const duties = dutiesOf(dutySeat);
  const role = (seat: Seat): TeacherRole => ({
    teacher_id: teachers[seat] ?? null,
    core_group: coreGroupOf('STANDARD_3_GROUPS', seat),
    station_duty: duties[seat],
  });
  return { T1: role('T1'), T2: role('T2'), T3: role('T3') };
}

const BASELINE_DUTIES: Readonly<Record<Seat, StationDuty>> = {
  T1: 'ASSESSOR',
  T2: 'ASSESSOR',
  T3: 'ZONE_A',
};

/** Without an assessor of its own, a week has the first day's two. */
function dutiesOf(assessor: Seat | null): Readonly<Record<Seat, StationDuty>> {
  return assessor ? dutiesAround(assessor) : BASELINE_DUTIES;
}

function dutiesAround(assessor: Seat): Record<Seat, StationDuty> {
  const [first] = SEATS.filter(seat => seat !== assessor);
  const duty = (seat: Seat): StationDuty => {
    if (seat === assessor) return 'ASSESSOR';
    return seat === first ? 'ZONE_A' : 'ZONE_B';
  };
  return { T1: duty('T1'), T2: duty('T2'), T3: duty('T3') };
}
