import { resolveAdults, setAdults } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';

/*
 * Profiles stay on their device, so a session from another device names adults that are unknown
 * here. They are somebody all the same: nobody is to fill their seats again.
 */

interface Profile {
  readonly teacher_id: string;
  readonly seat: Seat | null;
}

type SessionSeats = Pick<ClassSession, 'teacher_roles'>;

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

function adultsElsewhere(session: SessionSeats | null, teachers: readonly Profile[]): Profile[] {
  const known = new Set(teachers.map(({ teacher_id }) => teacher_id));
  return SEATS.flatMap(seat => {
    const id = session?.teacher_roles[seat].teacher_id;
    return id && !known.has(id) ? [{ teacher_id: id, seat }] : [];
  });
}
