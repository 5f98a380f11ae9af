/*
 * Checks how a session tells who sits in which seat, for how many adults it is planned and which
 * tasks one adult reads. The sessions are built as a laptop would make them, then read with the
 * profiles of the laptop or of a phone. The two devices hold different profiles of the same
 * person, and must still give the same names and seats.
 */
import { expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import { aPlan } from '../../../testing/course/plans.ts';
import type { PlanAdults } from '../../course/plan/lesson-plan.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat, type StaffMode } from '../../model/club-constants.ts';
import {
  type Adult,
  isOneAdult,
  mySeat,
  seatInUse,
  seatName,
  staffModeOf,
  taskOf,
  usualStaffMode,
  withAdultNames,
} from './session-adults.ts';

/**
 * The id contains the device, so one person has a different id on each, as with separately made
 * profiles.
 */
const adult = (display_name: string, seat: Seat | null, device = 'laptop'): Adult => ({
  teacher_id: `${display_name} on ${device}`,
  display_name,
  seat,
});
const NGOZI = adult('Ngozi', 'T1');
const CHIDI = adult('Chidi', 'T2');
const GRACE = adult('Grace', 'T3');
const LAPTOP = [NGOZI, CHIDI, GRACE];

/** As the laptop makes and plans it. */
function session(adults?: PlanAdults, teachers: readonly Adult[] = LAPTOP): ClassSession {
  // Without adults the plan gets no such field at all, which stands for a day on which nobody's
  // seat was changed.
  const made = aSession({ club_plan: aPlan([], adults && { adults }) });
  const role = (seat: Seat) => ({
    ...made.teacher_roles[seat],
    teacher_id: teachers.find(each => each.seat === seat)?.teacher_id ?? null,
  });
  // The seats get their ids from the profiles first, as the names are then added from those same
  // profiles.
  const teacher_roles = { T1: role('T1'), T2: role('T2'), T3: role('T3') };
  return withAdultNames({ ...made, teacher_roles }, teachers);
}

const namesOf = (of: ClassSession, teachers: readonly Adult[]) =>
  SEATS.map(seat => seatName(of, seat, teachers)).join(', ');

test('the run says for how many adults a session is, else its plan, else what is usual', () => {
  const planned = aSession({ club_plan: aPlan([], { staff_mode: '2_ADULTS' }) });
  // Only the staff mode matters here, so the cast spares the test a complete run.
  const timeline_run = { pacing: { staff_mode: '3_ADULTS' } } as ClassSession['timeline_run'];
  expect(staffModeOf({ ...planned, timeline_run: timeline_run! }, '2_ADULTS')).toBe('3_ADULTS');
  expect(staffModeOf(planned, '3_ADULTS')).toBe('2_ADULTS');
  expect(staffModeOf(aSession(), '2_ADULTS')).toBe('2_ADULTS');
});

test.each<[teachers: readonly Adult[], mode: StaffMode]>([
  [LAPTOP, '3_ADULTS'],
  [[NGOZI, CHIDI, adult('Grace', null)], '2_ADULTS'],
  [[NGOZI], '2_ADULTS'],
])('a laptop plans for three adults when each seat has a profile: %o', (teachers, mode) => {
  // Even a single profile gives two adults: the usual mode has no value for one.
  expect(usualStaffMode(true, teachers, [])).toBe(mode);
});

test('a phone plans as the club did last time when nobody was away', () => {
  const held = (session_date: string, staff_mode: StaffMode, adults?: PlanAdults) =>
    aSession({ session_date, club_plan: aPlan([], { staff_mode, ...(adults && { adults }) }) });
  // The newest session was for two only because T3 was away, so it is passed over and the one of
  // 17 January decides.
  const sessions = [
    held('2026-01-24', '2_ADULTS', { T3: null }),
    held('2026-01-17', '3_ADULTS'),
    held('2026-01-10', '2_ADULTS'),
  ];
  expect(usualStaffMode(false, [CHIDI], sessions)).toBe('3_ADULTS');
  expect(usualStaffMode(false, [CHIDI], sessions.slice(2))).toBe('2_ADULTS');
  // With no session to go by, a phone assumes three adults.
  expect(usualStaffMode(false, [CHIDI], [])).toBe('3_ADULTS');
});

/**
 * This profile shares only its display name with the laptop's Chidi; the id differs and no seat is
 * set.
 */
const ON_PHONE = adult('Chidi', null, 'phone');

// A null leaves a seat empty for the day, and an adult who moves to another seat leaves their own
// empty unless someone is put there.
test.each<{ day: string; adults?: PlanAdults; names: string; ofChidi: Seat }>([
  { day: 'an ordinary day', names: 'A1 · Ngozi, A2 · Chidi, A3 · Grace', ofChidi: 'T2' },
  {
    day: 'a day without A3',
    adults: { T3: null },
    names: 'A1 · Ngozi, A2 · Chidi, A3',
    ofChidi: 'T2',
  },
  {
    day: 'a day on which Chidi sits in for Ngozi',
    adults: { T1: CHIDI.teacher_id },
    names: 'A1 · Chidi, A2, A3 · Grace',
    ofChidi: 'T1',
  },
  {
    day: 'a day on which Ngozi and Chidi swap',
    adults: { T1: CHIDI.teacher_id, T2: NGOZI.teacher_id },
    names: 'A1 · Chidi, A2 · Ngozi, A3 · Grace',
    ofChidi: 'T1',
  },
])('laptop and phone name the same adults on $day', ({ adults, names, ofChidi }) => {
  const made = session(adults);
  expect(namesOf(made, LAPTOP)).toBe(names);
  expect(mySeat(made, LAPTOP, CHIDI)).toBe(ofChidi);
  // Whatever seat the phone's profile has, the laptop's session says where its adult sits.
  for (const seat of [null, ...SEATS]) {
    const phone = { ...ON_PHONE, seat };
    expect(namesOf(made, [phone])).toBe(names);
    expect(mySeat(made, [phone], phone)).toBe(ofChidi);
  }
});

test('whoever the session doesn’t name has the seat of their own profile', () => {
  const tunde = adult('Tunde', 'T3', 'phone');
  // No profile has T3 when this session is made, so it names nobody there and the phone's own
  // profile can fill the seat.
  const ofTwo = session(undefined, [NGOZI, CHIDI]);
  expect(namesOf(ofTwo, [tunde])).toBe('A1 · Ngozi, A2 · Chidi, A3 · Tunde');
  expect(mySeat(ofTwo, [tunde], tunde)).toBe('T3');
  const without = { ...tunde, seat: null };
  expect(mySeat(ofTwo, [without], without)).toBeNull();
  // The last argument is the reader's own seat, which adds the mark to the name.
  expect(seatName(ofTwo, 'T2', [CHIDI], 'T2')).toBe('A2 · Chidi (you)');
});

test('a profile that changes on the laptop shows in its sessions without any change to them', () => {
  const made = session();
  const renamed = [NGOZI, { ...CHIDI, display_name: 'Chidi O.' }, GRACE];
  expect(namesOf(made, renamed)).toBe('A1 · Ngozi, A2 · Chidi O., A3 · Grace');
  // The ids in the session still have the old seats, but the seats of the profiles at hand win.
  const moved = [NGOZI, { ...CHIDI, seat: 'T3' as const }, { ...GRACE, seat: 'T2' as const }];
  expect(namesOf(made, moved)).toBe('A1 · Ngozi, A2 · Grace, A3 · Chidi');
  // Grace's profile is gone, so her name comes from what the session itself stored.
  expect(namesOf(made, [NGOZI, CHIDI])).toBe('A1 · Ngozi, A2 · Chidi, A3 · Grace');
});

test('a seat without tasks on a day for two becomes A2', () => {
  expect(SEATS.map(seat => seatInUse(seat, '2_ADULTS'))).toEqual(['T1', 'T2', 'T2']);
  expect(SEATS.map(seat => seatInUse(seat, '3_ADULTS'))).toEqual(SEATS);
});

test('one adult alone reads the tasks of both seats', () => {
  const isAlone = (adults: PlanAdults, teachers = LAPTOP, isLaptop = true) =>
    isOneAdult(aPlan([], { adults }), teachers, isLaptop);
  expect(isAlone({ T2: null, T3: null })).toBe(true);
  expect(isAlone({ T3: null })).toBe(false);
  // On a laptop a single profile means one adult, even if the plan leaves no seat empty.
  expect(isAlone({}, [NGOZI])).toBe(true);
  // A phone with a single profile can't conclude that, since the other adults may have their
  // profiles elsewhere.
  expect(isAlone({}, [ON_PHONE], false)).toBe(false);

  const tasks = { T1: 'Teach', T2: 'Help', T3: 'Watch' };
  // The tasks of A1 and A2 are joined whichever seat is asked for, and that of T3 is left out.
  expect(taskOf('T2', tasks, true)).toBe('A1: Teach · A2: Help');
  expect(taskOf('T2', tasks, false)).toBe('Help');
});

test('a session whose adults are named already stays the very same', () => {
  const made = session({ T3: null });
  // Compares by identity, so a copy with equal contents would fail.
  expect(withAdultNames(made, LAPTOP)).toBe(made);
});
