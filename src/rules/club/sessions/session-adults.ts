import { resolveAdults, setAdults } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat, type StaffMode } from '../../model/club-constants.ts';
import { currentSession } from './session-days.ts';

/*
 * Profiles stay on their device, so a session from another device names adults that are unknown
 * here. They are somebody all the same: nobody is to fill their seats again.
 */

interface Profile {
  readonly teacher_id: string;
  readonly seat: Seat | null;
}

type SessionSeats = Pick<ClassSession, 'teacher_roles'>;
type SharedSession = SessionSeats & Pick<ClassSession, 'baseline_waves'>;

/** The device's own adults, after those who usually sit in a seat where the session was made. */
export function adultsOfSession(
  session: SessionSeats | null,
  teachers: readonly Profile[],
): Profile[] {
  return [...adultsElsewhere(session, teachers), ...teachers];
}

/** Whether only another device can say who is still missing. */
export function isPlannedElsewhere(
  session: SessionSeats | null,
  teachers: readonly Profile[],
): boolean {
  const usual = SEATS.filter(seat => session?.teacher_roles[seat].teacher_id);
  return usual.length > 0 && adultsElsewhere(session, teachers).length === usual.length;
}

/** The seats of whom somebody is known. A list of the first day tells of an adult on another device. */
export function knownSeats(
  plan: Pick<LessonPlan, 'adults'>,
  session: SharedSession,
  teachers: readonly Profile[],
): readonly Seat[] {
  const seated = resolveAdults(plan, adultsOfSession(session, teachers));
  return SEATS.filter(seat => seated[seat] !== null || hasList(plan, session, seat));
}

/**
 * The seats that share the children of a first day. With a plan for three that is everybody who is not
 * marked away, else the adults who are known. Whoever has a list keeps it: another device may know them.
 */
export function assessingSeats(
  plan: Pick<LessonPlan, 'adults' | 'staff_mode'>,
  session: SharedSession,
  teachers: readonly Profile[],
): readonly Seat[] {
  const seated = resolveAdults(plan, adultsOfSession(session, teachers));
  const possible = SEATS.filter(seat => plan.adults?.[seat] !== null);
  const here = possible.filter(seat => seated[seat] !== null);
  const listed = possible.filter(seat => hasList(plan, session, seat));
  // A device that knows nobody has no plan for three of its own to go by.
  if (here.length === 0 && listed.length > 0) return listed;
  if (plan.staff_mode === '3_ADULTS') return possible;
  const sharing = (here.length > 0 ? here : possible).slice(0, 2);
  return SEATS.filter(seat => sharing.includes(seat) || listed.includes(seat));
}

/**
 * Whether two adults run the club and did so last time: nobody is to say again that the third is not
 * here. With a third profile somebody was only away.
 */
export function isClubOfTwo(
  { session_date }: Pick<ClassSession, 'session_date'>,
  sessions: readonly ClassSession[],
  teachers: readonly Profile[],
): boolean {
  const planned = sessions.filter(each => each.club_plan && each.session_date < session_date);
  const last = currentSession(planned, session_date);
  return teachers.length === 2 && last?.club_plan?.staff_mode === '2_ADULTS';
}

/**
 * For how many adults a session without a plan is run. The first day names a task and children for
 * each, so there one or two known adults are a day for two, whatever the device plans with.
 */
export function usualStaffMode(
  session: ClassSession | null,
  sessions: readonly ClassSession[],
  teachers: readonly Profile[],
  ofDevice: StaffMode | undefined,
): StaffMode | undefined {
  if (ofDevice === '2_ADULTS' || !session) return ofDevice;
  if (isClubOfTwo(session, sessions, teachers)) return '2_ADULTS';
  if (session.mode !== 'WEEK1_BASELINE') return ofDevice;
  const known = knownSeats({}, session, teachers).length;
  return known === 1 || known === 2 ? '2_ADULTS' : ofDevice;
}

/** Changes one seat and leaves the others as they are. */
export function chooseAdult(
  plan: LessonPlan,
  seat: Seat,
  teacherId: string | null,
  session: SessionSeats | null,
  teachers: readonly Profile[],
): LessonPlan {
  const adults = adultsOfSession(session, teachers);
  const chosen = setAdults(plan, { ...plan.adults, [seat]: teacherId }, adults);
  if (isPlannedElsewhere(session, teachers)) return chosen;
  // Another device knows nothing of who usually sits where on this one.
  const usual = Object.entries(resolveAdults(chosen, adults)).filter(([, id]) => id !== null);
  return setAdults(plan, { ...Object.fromEntries(usual), ...chosen.adults }, adults);
}

/** Frees the seats of an adult whose profile is deleted; the same session when there are none. */
export function withoutAdult(session: ClassSession, teacherId: string): ClassSession {
  const { club_plan: plan, teacher_roles: roles } = session;
  const isInPlan = Object.values(plan?.adults ?? {}).includes(teacherId);
  const isUsual = SEATS.some(seat => roles[seat].teacher_id === teacherId);
  if (!isInPlan && !isUsual) return session;
  const role = (seat: Seat) =>
    roles[seat].teacher_id === teacherId ? { ...roles[seat], teacher_id: null } : roles[seat];
  const freed = {
    ...session,
    teacher_roles: { T1: role('T1'), T2: role('T2'), T3: role('T3') },
  };
  if (!plan || !isInPlan) return freed;
  const left = Object.entries(plan.adults ?? {}).filter(([, id]) => id !== teacherId);
  return { ...freed, club_plan: setAdults(plan, Object.fromEntries(left), []) };
}

function hasList(
  { adults }: Pick<LessonPlan, 'adults'>,
  { baseline_waves }: SharedSession,
  seat: Seat,
): boolean {
  return adults?.[seat] !== null && Boolean(baseline_waves?.some(list => list.seat === seat));
}

function adultsElsewhere(session: SessionSeats | null, teachers: readonly Profile[]): Profile[] {
  const known = new Set(teachers.map(({ teacher_id }) => teacher_id));
  return SEATS.flatMap(seat => {
    const id = session?.teacher_roles[seat].teacher_id;
    return id && !known.has(id) ? [{ teacher_id: id, seat }] : [];
  });
}
