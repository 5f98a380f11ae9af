import { compareCodeUnits } from '../../../base/compare.ts';
import { withField } from '../../../base/fields.ts';
import { resolveAdults } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat, type StaffMode, seatsForStaffMode } from '../../model/club-constants.ts';
import { seatLabel, seatWithName } from '../../model/seats.ts';

/*
 * Profiles stay on their device, so a session names its adults for the others. An adult writes their name alike on
 * every device: that is how a phone knows whose seat it has.
 */

export interface Adult {
  readonly teacher_id: string;
  readonly display_name: string;
  readonly seat: Seat | null;
}

type SessionSeats = Pick<ClassSession, 'teacher_roles' | 'adult_names' | 'club_plan'>;

/** For how many adults a session is: `usual` until it has a plan. */
export function staffModeOf(
  { timeline_run, club_plan }: Pick<ClassSession, 'timeline_run' | 'club_plan'>,
  usual: StaffMode,
): StaffMode {
  return timeline_run?.pacing?.staff_mode ?? club_plan?.staff_mode ?? usual;
}

/** For how many adults this device plans, where nobody has chosen that in its settings. */
export function usualStaffMode(
  isLaptop: boolean,
  teachers: readonly Adult[],
  sessions: readonly Pick<ClassSession, 'session_date' | 'club_plan'>[],
): StaffMode {
  if (isLaptop) {
    return Object.values(resolveAdults({}, teachers)).includes(null) ? '2_ADULTS' : '3_ADULTS';
  }
  const isUsual = ({ adults = {} }: LessonPlan) => !Object.values(adults).includes(null);
  const last = sessions
    .filter(({ club_plan }) => club_plan && isUsual(club_plan))
    .sort((a, b) => compareCodeUnits(a.session_date, b.session_date))
    .at(-1);
  return last?.club_plan?.staff_mode ?? '3_ADULTS';
}

/** The chosen seat, or A2 where the day has no tasks for it. */
export function seatInUse(seat: Seat, staffMode: StaffMode): Seat {
  return seatsForStaffMode(staffMode).includes(seat) ? seat : 'T2';
}

/** Whether one adult has the tasks of both seats. Only the laptop knows all adults of the club. */
export function isOneAdult(
  plan: Pick<LessonPlan, 'adults'> | null | undefined,
  teachers: readonly unknown[],
  isLaptop: boolean,
): boolean {
  const away = SEATS.filter(seat => plan?.adults?.[seat] === null);
  return away.length >= 2 || (isLaptop && teachers.length === 1);
}

/** What the adult of a seat does: one who is alone has the tasks of both. */
export function taskOf(
  seat: Seat,
  tasks: Readonly<Partial<Record<Seat, string>>>,
  isAlone: boolean,
): string {
  if (!isAlone) return tasks[seat] ?? '';
  return seatsForStaffMode('2_ADULTS')
    .flatMap(each => (tasks[each] ? `${seatLabel(each)}: ${tasks[each]}` : []))
    .join(' · ');
}

/** Who sits in a seat; null for nobody, and for somebody whose name only another device knows. */
export function adultIn(
  session: SessionSeats,
  seat: Seat,
  teachers: readonly Adult[],
): { readonly teacher_id: string; readonly name: string } | null {
  const { club_plan: plan, teacher_roles, adult_names = [] } = session;
  const isHere = (id: string) => teachers.some(({ teacher_id }) => teacher_id === id);
  // Whom the laptop has named in the session sits there on their own phone, too, whatever seat they have on it.
  const named = adult_names.filter(({ teacher_id }) => !isHere(teacher_id)).map(({ name }) => name);
  const others = teachers.filter(({ display_name }) => !named.includes(display_name));
  const seated = resolveAdults(plan ?? {}, others);
  const usual = teacher_roles[seat].teacher_id;
  const isFree = plan?.adults?.[seat] === undefined && !Object.values(seated).includes(usual);
  const teacher_id = seated[seat] ?? (isFree ? usual : null);
  const name = teacher_id && adultName(teacher_id, session, teachers);
  return name ? { teacher_id, name } : null;
}

/** "A1 · Ngozi"; the reader's own seat ends in " (you)". */
export function seatName(
  session: SessionSeats,
  seat: Seat,
  teachers: readonly Adult[],
  ownSeat: Seat | null = null,
): string {
  const name = seatWithName(seat, adultIn(session, seat, teachers)?.name);
  return seat === ownSeat ? `${name} (you)` : name;
}

/** The seat that the signed-in adult has in the session. */
export function mySeat(
  session: SessionSeats,
  teachers: readonly Adult[],
  me: Adult | null | undefined,
): Seat | null {
  if (!me) return null;
  const isMine = (seat: Seat) => adultIn(session, seat, teachers)?.teacher_id === me.teacher_id;
  const hasMyName = (seat: Seat) => adultIn(session, seat, teachers)?.name === me.display_name;
  return SEATS.find(isMine) ?? SEATS.find(hasMyName) ?? me.seat;
}

/**
 * The session with the names of those whom its seats and its plan name, for the other devices. The very same one where
 * it has them, as that is no change.
 */
export function withAdultNames(session: ClassSession, teachers: readonly Adult[]): ClassSession {
  const usual = SEATS.map(seat => session.teacher_roles[seat].teacher_id);
  const ids = new Set([...usual, ...Object.values(session.club_plan?.adults ?? {})]);
  const names = [...ids].flatMap(id => {
    const name = id && adultName(id, session, teachers);
    return name ? { teacher_id: id, name } : [];
  });
  if (JSON.stringify(names) === JSON.stringify(session.adult_names ?? [])) return session;
  return withField(session, 'adult_names', names.length > 0 ? names : undefined);
}

/** The session with those who have its seats now: they may have got them after it was made. */
export function withSeatedAdults(session: ClassSession, teachers: readonly Adult[]): ClassSession {
  const { teacher_roles: roles } = session;
  const seated = resolveAdults({}, teachers);
  const role = (seat: Seat) => ({
    ...roles[seat],
    teacher_id: seated[seat] ?? roles[seat].teacher_id,
  });
  const teacher_roles = { T1: role('T1'), T2: role('T2'), T3: role('T3') };
  const isSame = SEATS.every(seat => teacher_roles[seat].teacher_id === roles[seat].teacher_id);
  return withAdultNames(isSame ? session : { ...session, teacher_roles }, teachers);
}

function adultName(
  id: string,
  { adult_names = [] }: SessionSeats,
  teachers: readonly Adult[],
): string | null {
  const own = teachers.find(({ teacher_id }) => teacher_id === id);
  const named = adult_names.find(({ teacher_id }) => teacher_id === id);
  return own?.display_name ?? named?.name ?? null;
}
