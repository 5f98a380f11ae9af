import { compareCodeUnits } from '../../../base/compare.ts';
import { withField } from '../../../base/fields.ts';
import { sameJson } from '../../../base/same-json.ts';
import { resolveAdults, setAdults } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan, PlanAdults } from '../../course/plan/lesson-plan.ts';
import { nameKeyAmong } from '../../model/adult-names.ts';
import type { ClassSession, NamedAdult } from '../../model/class-session.ts';
import { SEATS, type Seat, type StaffMode } from '../../model/club-constants.ts';
import { type ListedTeacher, mayTeach } from '../../model/teacher-list.ts';
import { choicesWithSeat } from './seat-choices.ts';
import { currentSession } from './session-days.ts';

/*
 * Profiles stay on their device, so a session from another device, or from before a restore, names ids that
 * are unknown here. By the name that goes with an id the adult is known again. Whoever has no profile here
 * is somebody all the same: nobody is to fill their seat again.
 */

export interface SeatOwner {
  readonly teacher_id: string;
  readonly seat: Seat | null;
}

interface Named {
  readonly teacher_id: string;
  readonly display_name: string;
}

export type Profile = SeatOwner & Named;

type SessionSeats = Pick<ClassSession, 'teacher_roles' | 'adult_names' | 'ended_at'>;
type SharedSession = SessionSeats & Pick<ClassSession, 'baseline_waves'>;

type SeatsOfPlan = Partial<Pick<LessonPlan, 'adults' | 'staff_mode'>>;

/** Who sits in each seat: the plan's choice, else whoever usually does. Profiles of this device go by their own id. */
export function seatedAdults(
  plan: SeatsOfPlan,
  session: SessionSeats | null,
  teachers: readonly Profile[],
): Record<Seat, string | null> {
  const seated = everySeat(plan, session, teachers);
  const spare = spareSeat(plan, session, teachers);
  return spare ? { ...seated, [spare]: null } : seated;
}

/** Where the plan puts this adult; null for whoever has no seat in the session. */
export function seatInSession(
  session: SessionSeats & Pick<ClassSession, 'club_plan'>,
  teacherId: string,
  teachers: readonly Profile[],
): Seat | null {
  const seated = seatedAdults(session.club_plan ?? {}, session, teachers);
  return SEATS.find(seat => seated[seat] === teacherId) ?? null;
}

/** This device, if another one has made the session, with the seats of its own adults. */
export function deviceBeside(
  session: SessionSeats & Pick<ClassSession, 'club_plan'>,
  teachers: readonly Profile[],
  deviceId: string,
) {
  if (!isPlannedElsewhere(session, teachers)) return undefined;
  const seatOf = ({ teacher_id }: Profile) => seatInSession(session, teacher_id, teachers);
  return { deviceId, seats: teachers.flatMap(adult => seatOf(adult) ?? []) };
}

function everySeat(
  { adults = {} }: SeatsOfPlan,
  session: SessionSeats | null,
  teachers: readonly Profile[],
): Record<Seat, string | null> {
  const chosen = Object.entries(adults).map(([seat, id]) => [
    seat,
    id && idHere(id, session, teachers),
  ]);
  return resolveAdults({ adults: Object.fromEntries(chosen) }, usualAdults(session, teachers));
}

/**
 * The seat that stays empty on a day for two although somebody usually has it. Another device's session names its
 * adults: whoever is known only here would take over the tasks of one of those.
 */
function spareSeat(
  plan: SeatsOfPlan,
  session: SessionSeats | null,
  teachers: readonly Profile[],
): Seat | null {
  if (plan.staff_mode !== '2_ADULTS') return null;
  const seated = everySeat(plan, session, teachers);
  if (Object.values(seated).includes(null)) return null;
  if (!isPlannedElsewhere(session, teachers)) return 'T3';
  const named = everySeat(plan, session, []);
  const names = Object.values(named).map(id => id && idHere(id, session, teachers));
  return SEATS.findLast(seat => !names.includes(seated[seat])) ?? 'T3';
}

/** How many adults the day has: seats that somebody sits in. */
export function adultCount(
  plan: SeatsOfPlan,
  session: SessionSeats | null,
  teachers: readonly Profile[],
): number {
  return Object.values(seatedAdults(plan, session, teachers)).filter(id => id !== null).length;
}

/** Null for an adult whom only another device knows, in a session from an older version. */
export function adultName(
  id: string,
  session: SessionSeats | null,
  teachers: readonly Named[],
): string | null {
  const own = teachers.find(({ teacher_id }) => teacher_id === id);
  const named = session?.adult_names?.find(({ teacher_id }) => teacher_id === id);
  return own?.display_name ?? named?.name ?? null;
}

/**
 * The session with the names of those whom its seats and its plan name, for the other devices. The very same one where
 * it has them: as a change of its details, they would undo what another device has changed in these.
 */
export function withAdultNames(
  session: ClassSession,
  teachers: readonly (Profile & Partial<ListedTeacher>)[],
): ClassSession {
  const usual = SEATS.map(seat => session.teacher_roles[seat].teacher_id);
  const ids = new Set([...usual, ...Object.values(session.club_plan?.adults ?? {})]);
  const standsIn = (id: string) => {
    const { seat = null, roles } = teachers.find(({ teacher_id }) => teacher_id === id) ?? {};
    if (roles) return !mayTeach({ seat, roles });
    return session.adult_names?.find(({ teacher_id }) => teacher_id === id)?.only_stands_in;
  };
  const names = [...ids].flatMap((id): NamedAdult | [] => {
    const name = id && adultName(id, session, teachers);
    if (!name) return [];
    const named = { teacher_id: id, name };
    return standsIn(id) ? { ...named, only_stands_in: true } : named;
  });
  if (JSON.stringify(names) === JSON.stringify(session.adult_names ?? [])) return session;
  return withField(session, 'adult_names', names.length > 0 ? names : undefined);
}

/** Whether only another device can say who is still missing. */
export function isPlannedElsewhere(
  session: SessionSeats | null,
  teachers: readonly Profile[],
): boolean {
  const usual = SEATS.filter(seat => session?.teacher_roles[seat].teacher_id);
  return usual.length > 0 && adultsElsewhere(session, teachers).length === usual.length;
}

/**
 * Whether the session began on this device, and another one has nothing newer of it. A check-in taken here leaves
 * this device's stamp on the laptop's session.
 */
export function isOwnSession(
  session: SharedSession & Pick<ClassSession, 'updated_by_device'>,
  deviceId: string,
  teachers: readonly Profile[],
): boolean {
  return session.updated_by_device === deviceId && !isPlannedElsewhere(session, teachers);
}

/** Whether an adult of this device sits in the session or ended it: other devices know the same people by other ids. */
export function isHeldHere(
  { teacher_roles, ended_by }: Pick<ClassSession, 'teacher_roles' | 'ended_by'>,
  teachers: readonly Pick<Profile, 'teacher_id'>[],
): boolean {
  const ids = [ended_by, ...SEATS.map(seat => teacher_roles[seat].teacher_id)];
  return teachers.some(({ teacher_id }) => ids.includes(teacher_id));
}

/** The seats of whom somebody is known. A list of the first day tells of an adult on another device. */
export function knownSeats(
  plan: SeatsOfPlan,
  session: SharedSession,
  teachers: readonly Profile[],
): readonly Seat[] {
  const seated = seatedAdults(plan, session, teachers);
  return SEATS.filter(seat => seated[seat] !== null || hasList(plan, session, seat));
}

/**
 * How many adults a day without A3 has. Until somebody chooses them, it is a day for two; but the first day's
 * children are shared among those who are known.
 */
export function countWithoutA3(
  plan: SeatsOfPlan,
  session: SharedSession & Pick<ClassSession, 'mode'>,
  teachers: readonly Profile[],
): 1 | 2 {
  if (!plan.adults && session.mode !== 'WEEK1_BASELINE') return 2;
  return knownSeats(plan, session, teachers).length === 1 ? 1 : 2;
}

/** Whether one adult has the whole day: nobody may then be given two places at once. */
export function isOneAdultDay(
  plan: Pick<LessonPlan, 'adults'> | null,
  staffMode: StaffMode,
  session: SharedSession & Pick<ClassSession, 'mode'>,
  teachers: readonly Profile[],
): boolean {
  return staffMode === '2_ADULTS' && countWithoutA3(plan ?? {}, session, teachers) === 1;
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
  const possible = SEATS.filter(seat => plan.adults?.[seat] !== null);
  const listed = possible.filter(seat => hasList(plan, session, seat));
  const seatsOf = (adults: readonly Profile[]) => {
    const seated = seatedAdults(plan, session, adults);
    return possible.filter(seat => seated[seat] !== null);
  };
  const ofLaptop = isPlannedElsewhere(session, teachers) ? seatsOf([]) : [];
  // The laptop doesn't know a phone's own adult. The children that the phone gave them would be tested twice.
  if (ofLaptop.length > 0) return listed.length > 0 ? listed : ofLaptop;
  const here = seatsOf(teachers);
  // A device that knows nobody has no plan for three of its own to go by.
  if (here.length === 0 && listed.length > 0) return listed;
  if (plan.staff_mode === '3_ADULTS') return possible;
  const sharing = (here.length > 0 ? here : possible).slice(0, 2);
  return SEATS.filter(seat => sharing.includes(seat) || listed.includes(seat));
}

/**
 * Whether two adults run the club and did so last time: nobody is to say again that the third is not
 * here. With a third profile somebody was only away, unless the plan has given one's seat to another.
 */
function isClubOfTwo(
  session: ClassSession,
  sessions: readonly ClassSession[],
  teachers: readonly Profile[],
): boolean {
  const last = lastPlanned(session, sessions);
  if (last?.club_plan?.staff_mode !== '2_ADULTS') return false;
  // Whoever has the third seat was away, or has joined the club since.
  if (seatOwners(session).length === SEATS.length) return false;
  // A phone has one profile, however many adults run the club.
  const ofClub = last.adult_names?.filter(({ only_stands_in }) => !only_stands_in);
  const named = isPlannedElsewhere(last, teachers) && ofClub?.map(({ name }) => name);
  const seated = seatedAdults(session.club_plan ?? {}, session, teachers);
  const others = teachers.filter(({ seat }) => !seat || seated[seat] === null);
  // A phone that made the session may have seated an adult who is unknown here.
  const coming = [...Object.values(seated), ...others.map(({ teacher_id }) => teacher_id)];
  const names = named || coming.flatMap(id => (id ? [adultName(id, session, teachers) ?? id] : []));
  return new Set(names.map(nameKeyIn(session, teachers))).size === 2;
}

/** A running session keeps the number of adults that it began with. */
export function staffModeOf(
  { timeline_run, club_plan }: ClassSession,
  withoutPlan: StaffMode = '3_ADULTS',
): StaffMode {
  return timeline_run?.pacing?.staff_mode ?? club_plan?.staff_mode ?? withoutPlan;
}

/**
 * For how many adults a session without a plan is run. The first day names a task and children for
 * each, so there one or two known adults are a day for two, whatever the device plans with. So are the two
 * of a new club, until one of its sessions has been planned.
 */
export function usualStaffMode(
  session: ClassSession | null,
  sessions: readonly ClassSession[],
  teachers: readonly Profile[],
  ofDevice: StaffMode | undefined,
): StaffMode | undefined {
  if (ofDevice === '2_ADULTS' || !session) return ofDevice;
  if (seatsLeftEmpty(session, sessions) || isClubOfTwo(session, sessions, teachers)) {
    return '2_ADULTS';
  }
  const known = knownSeats({}, session, teachers).length;
  const isForTwo =
    session.mode === 'WEEK1_BASELINE'
      ? known === 1 || known === 2
      : known === 2 && teachers.length <= 2 && !lastPlanned(session, sessions);
  return isForTwo ? '2_ADULTS' : ofDevice;
}

/**
 * The seats of a club with one adult in which nobody sits: they go on from plan to plan. Where another adult came the
 * time before, somebody was only away.
 */
export function seatsLeftEmpty(
  session: ClassSession,
  sessions: readonly ClassSession[],
): PlanAdults | null {
  const last = lastPlanned(session, sessions);
  const before = last && lastPlanned(last, sessions);
  // The first day shares its children among those who are known, without asking.
  const plans = [last, before?.mode === 'WEEK1_BASELINE' ? null : before];
  const isEmpty = (seat: Seat) =>
    !session.teacher_roles[seat].teacher_id &&
    plans.every(planned => !planned || isLeftEmpty(planned.club_plan ?? {}, seat));
  const empty = last ? SEATS.filter(isEmpty) : [];
  return empty.length === 2 ? Object.fromEntries(empty.map(seat => [seat, null])) : null;
}

/** On a day for two nobody is asked who A3 is. */
function isLeftEmpty({ adults = {}, staff_mode }: SeatsOfPlan, seat: Seat): boolean {
  const isSpare = seat === 'T3' && staff_mode === '2_ADULTS' && adults.T3 === undefined;
  return isSpare || adults[seat] === null;
}

/** A new plan for a club with one adult. */
export function withSeatsLeftEmpty(
  plan: LessonPlan,
  session: ClassSession,
  sessions: readonly ClassSession[],
): LessonPlan {
  const adults =
    plan.staff_mode === '2_ADULTS' && !plan.adults && seatsLeftEmpty(session, sessions);
  return adults ? { ...plan, adults } : plan;
}

function lastPlanned(
  { session_date }: Pick<ClassSession, 'session_date'>,
  sessions: readonly ClassSession[],
): ClassSession | null {
  const planned = sessions.filter(each => each.club_plan && each.session_date < session_date);
  return currentSession(planned, session_date);
}

/** Changes one seat and leaves the others as they are. */
export function chooseAdult(
  plan: LessonPlan,
  seat: Seat,
  teacherId: string | null,
  session: SessionSeats | null,
  teachers: readonly Profile[],
): LessonPlan {
  // On a day for two, whoever usually has the empty seat doesn't come because another one changes.
  const spare = spareSeat(plan, session, teachers);
  const hereOf = (id: string | null | undefined) => id && idHere(id, session, teachers);
  // Whoever changes seats leaves the old one, and nobody also gets their usual seat.
  const others = Object.entries({ ...plan.adults, ...(spare && { [spare]: null }) }).filter(
    ([other, id]) => other !== seat && (!id || hereOf(id) !== teacherId),
  );
  const taken = new Set(others.map(([, id]) => hereOf(id)));
  const adults = usualAdults(session, teachers).filter(({ teacher_id }) => !taken.has(teacher_id));
  const chosen = setAdults(plan, { ...Object.fromEntries(others), [seat]: teacherId }, adults);
  if (isPlannedElsewhere(session, teachers)) return chosen;
  // Another device knows nothing of who usually sits where on this one.
  const usual = Object.entries(resolveAdults(chosen, adults)).filter(([, id]) => id !== null);
  const seated: PlanAdults = { ...Object.fromEntries(usual), ...chosen.adults };
  const before = seatedAdults(plan, session, teachers);
  const left = SEATS.find(each => before[each] === teacherId && seated[each] === undefined);
  const isAnybodyLeft = teachers.some(each => !Object.values(seated).includes(each.teacher_id));
  // Nobody is asked for somebody who isn't there.
  const isEmptied = teacherId && left && !isAnybodyLeft;
  return setAdults(plan, isEmptied ? { ...seated, [left]: null } : seated, adults);
}

/**
 * The session as if the adult had had their seat, or none, when it was made. A plan
 * stored before the third adult had a profile is for two, and would leave them without a part.
 */
export function withSeatedAdult(
  session: ClassSession,
  adult: Profile,
  others: readonly Profile[],
): ClassSession {
  const { club_plan: plan, teacher_roles: roles } = session;
  const teachers = [...others, adult];
  if (isPlannedElsewhere(session, teachers)) return session;
  const former = SEATS.find(seat => roles[seat].teacher_id === adult.teacher_id);
  const isAway = former !== undefined && plan?.adults?.[former] === null;
  // Two who swap their seats first free one. Until somebody else has it, it tells who is marked away.
  if (!adult.seat && (!former || isAway)) return session;
  const held = adult.seat && roles[adult.seat].teacher_id;
  const isFreed = others.some(({ teacher_id, seat }) => teacher_id === held && !seat);
  const ownerOf = (seat: Seat) => {
    const { teacher_id } = roles[seat];
    if (seat === adult.seat) return isFreed ? adult.teacher_id : (teacher_id ?? adult.teacher_id);
    return seat === former ? (isFreed ? held : null) : teacher_id;
  };
  const role = (seat: Seat) => ({ ...roles[seat], teacher_id: ownerOf(seat) });
  const seated = {
    ...session,
    teacher_roles: { T1: role('T1'), T2: role('T2'), T3: role('T3') },
  };
  if (!plan) return withAdultNames(seated, teachers);
  const adults = choicesWithSeat(plan.adults ?? {}, adult, roles, isFreed);
  const changed = setAdults(plan, adults, usualAdults(seated, teachers));
  const staff_mode = changed.staff_mode === '3_ADULTS' ? '3_ADULTS' : plan.staff_mode;
  const isSame = staff_mode === plan.staff_mode && sameJson(adults, plan.adults ?? {});
  const club_plan = isSame ? plan : { ...changed, staff_mode };
  return withAdultNames({ ...seated, club_plan }, teachers);
}

/**
 * Another device's session with this one's adults in the seats that nobody had there. Else this device alone shows
 * them, and the others ask for somebody.
 */
export function withAdultsOfHere(
  session: ClassSession,
  teachers: readonly Profile[],
): ClassSession {
  if (session.ended_at || !isPlannedElsewhere(session, teachers)) return session;
  const { club_plan: plan, teacher_roles: roles } = session;
  // Once adults of both devices are named, a day for two leaves out A3, who may be the one named there.
  if ((spareSeat(plan ?? {}, session, teachers) ?? 'T3') !== 'T3') return session;
  const seated = seatedAdults(plan ?? {}, session, teachers);
  const isUnnamed = (seat: Seat) =>
    !roles[seat].teacher_id && plan?.adults?.[seat] === undefined && seated[seat] !== null;
  if (!SEATS.some(isUnnamed)) return session;
  const role = (seat: Seat) =>
    isUnnamed(seat) ? { ...roles[seat], teacher_id: seated[seat] } : roles[seat];
  const named = { ...session, teacher_roles: { T1: role('T1'), T2: role('T2'), T3: role('T3') } };
  return withAdultNames(named, teachers);
}

/**
 * A session that a phone makes while the laptop is away. In the seats that its own adults don't have are those of the
 * laptop's last one: nobody else has a profile there.
 */
export function withAdultsOfLaptop(
  session: ClassSession,
  sessions: readonly ClassSession[],
  teachers: readonly Profile[],
): ClassSession {
  const { teacher_roles: roles } = session;
  const last = sessions
    .filter(day => day.session_date < session.session_date && isPlannedElsewhere(day, teachers))
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date))[0];
  if (!last || seatOwners(session).length === 0) return session;
  const ownerOf = (seat: Seat) => {
    const id = last.teacher_roles[seat].teacher_id;
    const isHere = teachers.some(
      ({ teacher_id }) => id && idHere(id, last, teachers) === teacher_id,
    );
    return roles[seat].teacher_id ?? (isHere ? null : id);
  };
  const role = (seat: Seat) => ({ ...roles[seat], teacher_id: ownerOf(seat) });
  const seated = { ...session, teacher_roles: { T1: role('T1'), T2: role('T2'), T3: role('T3') } };
  return withAdultNames(withField(seated, 'adult_names', last.adult_names), teachers);
}

/**
 * Frees the seats of an adult whose profile is deleted; the same session when there are none. By the `teachers` the
 * adult is also found in a session of a lost device.
 */
export function withoutAdult(
  session: ClassSession,
  teacherId: string,
  teachers: readonly Profile[] = [],
): ClassSession {
  const { club_plan: plan, teacher_roles: roles } = session;
  const isLeaving = (id: string | null) =>
    id === teacherId || (id !== null && idHere(id, session, teachers) === teacherId);
  const isInPlan = Object.values(plan?.adults ?? {}).some(isLeaving);
  const isUsual = SEATS.some(seat => isLeaving(roles[seat].teacher_id));
  if (!isInPlan && !isUsual) return session;
  const role = (seat: Seat) =>
    isLeaving(roles[seat].teacher_id) ? { ...roles[seat], teacher_id: null } : roles[seat];
  const freed = {
    ...session,
    teacher_roles: { T1: role('T1'), T2: role('T2'), T3: role('T3') },
  };
  if (!plan || !isInPlan) return withAdultNames(freed, []);
  const left = Object.entries(plan.adults ?? {}).filter(([, id]) => !isLeaving(id));
  const club_plan = setAdults(plan, Object.fromEntries(left), seatOwners(freed));
  // Whoever has the seat next sits there unasked, and so does the adult on a device that was not lost after all.
  const isOfOther = teachers.length > 0 && isPlannedElsewhere(session, teachers);
  const { staff_mode } = isOfOther ? plan : club_plan;
  return withAdultNames({ ...freed, club_plan: { ...club_plan, staff_mode } }, []);
}

/** Whether the first day has children for somebody in this seat. */
function hasList(
  { adults = {} }: Pick<LessonPlan, 'adults'>,
  session: SharedSession,
  seat: Seat,
): boolean {
  if (!session.baseline_waves?.some(list => list.seat === seat)) return false;
  if (adults[seat] !== undefined) return adults[seat] !== null;
  // Whoever stands in for another adult has left their list.
  const owner = session.teacher_roles[seat].teacher_id;
  const moved = Object.values(adults).map(id => id && idHere(id, session, []));
  return owner === null || !moved.includes(idHere(owner, session, []));
}

/**
 * The device's own adults, after those who usually sit in a seat where the session was made. One that has
 * ended keeps everybody in the seat of that day.
 */
function usualAdults(session: SessionSeats | null, teachers: readonly Profile[]): SeatOwner[] {
  const named = session?.ended_at ? seatOwners(session) : adultsElsewhere(session, teachers);
  const seated = named.map(({ teacher_id, seat }) => ({
    teacher_id: idHere(teacher_id, session, teachers),
    seat,
  }));
  // Whoever has got a profile since wasn't there. A phone's own adult was, though the laptop can't name them.
  if (session?.ended_at && seated.length > 0 && !isPlannedElsewhere(session, teachers))
    return seated;
  const known = new Set(seated.map(({ teacher_id }) => teacher_id));
  return [...seated, ...teachers.filter(({ teacher_id }) => !known.has(teacher_id))];
}

/**
 * The id that the adult has on this device, if they have a profile here. Else the one by which they usually sit in the
 * session: whoever takes another seat on their own phone is named by the id of that phone.
 */
function idHere(id: string, session: SessionSeats | null, teachers: readonly Profile[]): string {
  const name = adultName(id, session, teachers);
  if (name === null || teachers.some(({ teacher_id }) => teacher_id === id)) return id;
  const keyOf = nameKeyIn(session, teachers);
  const key = keyOf(name);
  const hasName = (named: string | null) => named !== null && keyOf(named) === key;
  const profiles = teachers.filter(({ display_name }) => hasName(display_name));
  const usual = seatOwners(session).filter(owner =>
    hasName(adultName(owner.teacher_id, session, [])),
  );
  const namesakes = profiles.length > 0 ? profiles : usual;
  return namesakes.length === 1 ? namesakes[0]!.teacher_id : id;
}

function nameKeyIn(session: SessionSeats | null, teachers: readonly Named[]) {
  const names = seatOwners(session).map(owner => adultName(owner.teacher_id, session, teachers));
  return nameKeyAmong(names.filter(name => name !== null));
}

function adultsElsewhere(session: SessionSeats | null, teachers: readonly Profile[]): SeatOwner[] {
  const known = new Set(teachers.map(({ teacher_id }) => teacher_id));
  return seatOwners(session).filter(({ teacher_id }) => !known.has(teacher_id));
}

function seatOwners(session: SessionSeats | null): SeatOwner[] {
  return SEATS.flatMap(seat => {
    const id = session?.teacher_roles[seat].teacher_id;
    return id ? [{ teacher_id: id, seat }] : [];
  });
}
